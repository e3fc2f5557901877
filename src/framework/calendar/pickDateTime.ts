import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimePickerSheet, { type DateTimeSettings } from './DateTimePickerSheet.vue'

/** Picks a time in steps of five minutes. Returns undefined if the user closes the sheet. */
export const pickDateTime = (settings: DateTimeSettings) =>
  showAppBottomSheet<Date>(DateTimePickerSheet, settings)
