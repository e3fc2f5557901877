import { proportionsOf } from '@/platform/pictureStorage'

// How high the parts of a card in two columns will be, in design units, before they are there.

const lineHeight = 18
const charactersInLine = 12

/** High enough for the picture's own proportions, within limits. */
export function coverHeight(cover: string | null | undefined, cardWidth: number) {
  const proportions = cover ? (proportionsOf(cover) ?? 1) : 0
  return Math.min(Math.max(cardWidth * proportions, 130), 240)
}

export function textHeight(text: string, mostLines: number) {
  const characters = [...text].reduce((sum, character) => sum + (character > 'ÿ' ? 1 : 0.55), 0)
  return Math.min(Math.ceil(characters / charactersInLine), mostLines) * lineHeight
}
