import SelectionSheet, { type SelectionOptions } from './SelectionSheet.vue'
import { showAppBottomSheet } from './showAppBottomSheet'

/** Returns the indexes of the ticked options in the order of the taps. */
export const showSelectionSheet = (options: string[], settings: SelectionOptions = {}) =>
  showAppBottomSheet<number[]>(SelectionSheet, { options, ...settings })
