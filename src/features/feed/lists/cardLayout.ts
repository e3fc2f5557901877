import { proportionsOf } from '@/platform/pictureStorage'
import { coverHeight as heightOfCover, textHeight } from '@/shared/pictureCards'
import type { Post } from '../postRecords'

// All in design units.
const cardWidth = 177

export const coverHeight = ({ cover }: Post) => heightOfCover(cover, cardWidth)

/** A panorama is wider than its card, which shows the middle of it. */
export const pictureWidth = (post: Post) =>
  Math.max(cardWidth, coverHeight(post) / (proportionsOf(post.cover) ?? 1))

export const cardText = ({ title, content }: Post) => title || content || ''

/** What makes a card higher than others: its picture, and a second line of text. */
export const cardHeight = (post: Post) => coverHeight(post) + textHeight(cardText(post), 2) + 40
