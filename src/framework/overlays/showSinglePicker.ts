import { showAppBottomSheet } from './showAppBottomSheet'
import SinglePickerSheet from './SinglePickerSheet.vue'

/** Returns the index of the chosen item. */
export const showSinglePicker = (title: string, items: string[], selectedIndex = 0) =>
  showAppBottomSheet<number>(SinglePickerSheet, { title, items, selectedIndex }, { dims: false })
