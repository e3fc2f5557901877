import { proportionsOf } from '@/platform/pictureStorage'
import type { Activity } from '@/shared/activities/activityRecords'

// All in design units.
const cardWidth = 169
const lineHeight = 18
const charactersInLine = 11

/** The first of a draft's pictures, if it has any. */
export const coverOf = ({ activityImg }: Activity) => activityImg?.split(',')[0] || null

export function coverHeight(draft: Activity) {
  const cover = coverOf(draft)
  return cover ? Math.min(Math.max(cardWidth * (proportionsOf(cover) ?? 1), 130), 240) : 0
}

export function cardHeight(draft: Activity) {
  const lines = Math.min(Math.ceil((draft.activityName?.length ?? 0) / charactersInLine), 4)
  return coverHeight(draft) + lines * lineHeight + 50
}
