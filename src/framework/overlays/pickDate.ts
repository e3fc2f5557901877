import { showAppBottomSheet } from './showAppBottomSheet'
import DatePickerSheet, { type DateRange } from './DatePickerSheet.vue'

/** Returns undefined if the user closes the sheet. */
export const pickDate = (range: DateRange) => showAppBottomSheet<Date>(DatePickerSheet, range)
