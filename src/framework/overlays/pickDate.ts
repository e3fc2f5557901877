import { showAppBottomSheet } from './showAppBottomSheet'
import DatePickerSheet, { type DateRange } from './DatePickerSheet.vue'

/** Undefined if the user closes the sheet. */
export const pickDate = (range: DateRange) => showAppBottomSheet<Date>(DatePickerSheet, range)
