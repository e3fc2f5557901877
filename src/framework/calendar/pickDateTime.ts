import { showAppBottomSheet } from '../overlays/showAppBottomSheet'
import DateTimePickerSheet, { type DateTimeSettings } from './DateTimePickerSheet.vue'

export const pickDateTime = (settings: DateTimeSettings) =>
  showAppBottomSheet<Date>(DateTimePickerSheet, settings)
