/*
 * Shows the items in a picker sheet that is given the first one as selected by default. It
 * resolves to a number, not to the item's text, or to undefined.
 */
import { showAppBottomSheet } from './showAppBottomSheet'
import SinglePickerSheet from './SinglePickerSheet.vue'

export const showSinglePicker = (title: string, items: string[], selectedIndex = 0) =>
  showAppBottomSheet<number>(SinglePickerSheet, { title, items, selectedIndex }, { dims: false })
