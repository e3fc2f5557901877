import { proportionsOf } from '@/platform/pictureStorage'
import type { Post } from '../postRecords'

type Shown = Pick<Post, 'cover' | 'title' | 'content'>

// All in design units.
const cardWidth = 177
const lineHeight = 18
const charactersInLine = 12

/** High enough for the picture's own proportions, within limits; it is known before the picture is there. */
export function coverHeight({ cover }: Shown) {
  const proportions = cover ? (proportionsOf(cover) ?? 1) : 0
  return Math.min(Math.max(cardWidth * proportions, 130), 240)
}

/** A panorama is wider than its card, which shows the middle of it. */
export const pictureWidth = (post: Shown) =>
  Math.max(cardWidth, coverHeight(post) / (proportionsOf(post.cover) ?? 1))

export const cardText = ({ title, content }: Shown) => title || content || ''

/** What makes a card higher than others: its picture, and a second line of text. */
export function cardHeight(post: Shown) {
  const text = cardText(post)
  const characters = [...text].reduce((sum, character) => sum + (character > 'ÿ' ? 1 : 0.55), 0)
  const lines = Math.min(Math.ceil(characters / charactersInLine), 2)
  return coverHeight(post) + lines * lineHeight + 40
}
