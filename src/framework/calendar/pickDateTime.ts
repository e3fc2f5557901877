import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimePickerSheet, { type DateTimeSettings } from './DateTimePickerSheet.vue'

/** Lets a time of the range be turned to, in steps of five minutes; gives nothing when the sheet was left. */
export const pickDateTime = (settings: DateTimeSettings) =>
  showAppBottomSheet<Date>(DateTimePickerSheet, settings)
