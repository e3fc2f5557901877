import { proportionsOf } from '@/platform/pictureStorage'

// Estimates the heights of card parts before they are rendered. All sizes are in design units.

const lineHeight = 18
const charactersInLine = 12

export function coverHeight(cover: string | null | undefined, cardWidth: number) {
  const proportions = cover ? (proportionsOf(cover) ?? 1) : 0
  return Math.min(Math.max(cardWidth * proportions, 130), 240)
}

export function textHeight(text: string, mostLines: number) {
  const characters = [...text].reduce((sum, character) => sum + (character > 'ÿ' ? 1 : 0.55), 0)
  return Math.min(Math.ceil(characters / charactersInLine), mostLines) * lineHeight
}
