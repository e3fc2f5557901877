import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimeRangeSheet, { type DateTimeRangeSettings } from './DateTimeRangeSheet.vue'

/** Lets a start and then an end be chosen, or a start only. Gives both in a list, or nothing. */
export const showDateTimeRangeSheet = (settings: DateTimeRangeSettings) =>
  showAppBottomSheet<Date[]>(DateTimeRangeSheet, settings, { radius: 16 })
