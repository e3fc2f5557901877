import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimeRangeSheet, { type DateTimeRangeSettings } from './DateTimeRangeSheet.vue'

/** Asks for a start and an end, or for a single time. Returns them as a list, or nothing after a cancel. */
export const showDateTimeRangeSheet = (settings: DateTimeRangeSettings) =>
  showAppBottomSheet<Date[]>(DateTimeRangeSheet, settings, { radius: 16 })
