/*
 * Opens the date picker in a bottom sheet and resolves to the chosen date, or to undefined if the
 * sheet closes without one.
 */
import { showAppBottomSheet } from './showAppBottomSheet'
import DatePickerSheet, { type DateRange } from './DatePickerSheet.vue'

export const pickDate = (range: DateRange) => showAppBottomSheet<Date>(DatePickerSheet, range)
