import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimePickerSheet, { type DateTimeSettings } from './DateTimePickerSheet.vue'

/** In steps of five minutes. */
export const pickDateTime = (settings: DateTimeSettings) =>
  showAppBottomSheet<Date>(DateTimePickerSheet, settings)
