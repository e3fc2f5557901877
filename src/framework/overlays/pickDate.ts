import { showAppBottomSheet } from './showAppBottomSheet'
import DatePickerSheet, { type DateRange } from './DatePickerSheet.vue'

/** Lets a day of the range be turned to; gives nothing when the sheet was left. */
export const pickDate = (range: DateRange) => showAppBottomSheet<Date>(DatePickerSheet, range)
