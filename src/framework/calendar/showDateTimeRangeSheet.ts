import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimeRangeSheet, { type DateTimeRangeSettings } from './DateTimeRangeSheet.vue'

/** Returns the start and the end, or a `single` time, in an array. Undefined if the user closes the sheet. */
export const showDateTimeRangeSheet = (settings: DateTimeRangeSettings) =>
  showAppBottomSheet<Date[]>(DateTimeRangeSheet, settings, { radius: 16 })
