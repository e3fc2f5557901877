import SelectionSheet, { type SelectionOptions } from './SelectionSheet.vue'
import { showAppBottomSheet } from './showAppBottomSheet'

/**
 * Lets one or several texts be ticked. Gives their indexes in the order in which they were chosen, or nothing
 * when the sheet was left.
 */
export const showSelectionSheet = (options: string[], settings: SelectionOptions = {}) =>
  showAppBottomSheet<number[]>(SelectionSheet, { options, ...settings })
