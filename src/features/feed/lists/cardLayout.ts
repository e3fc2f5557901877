import { proportionsOf } from '@/platform/pictureStorage'
import { coverHeight as heightOfCover, textHeight } from '@/shared/cardHeights'
import type { Post } from '../postRecords'

// Sizes are in design units.
const cardWidth = 177

export const coverHeight = ({ cover }: Post) => heightOfCover(cover, cardWidth)

/** Larger than the card for a panorama, which is cropped to its middle. */
export const pictureWidth = (post: Post) =>
  Math.max(cardWidth, coverHeight(post) / (proportionsOf(post.cover) ?? 1))

export const cardText = ({ title, content }: Post) => title || content || ''

export const cardHeight = (post: Post) => coverHeight(post) + textHeight(cardText(post), 2) + 40
