import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimeRangeSheet, { type DateTimeRangeSettings } from './DateTimeRangeSheet.vue'

/** Returns `[start, end]`, or `[time]` with `single`. */
export const showDateTimeRangeSheet = (settings: DateTimeRangeSettings) =>
  showAppBottomSheet<Date[]>(DateTimeRangeSheet, settings, { radius: 16 })
