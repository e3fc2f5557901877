import { showAppBottomSheet } from './showAppBottomSheet'
import SinglePickerSheet from './SinglePickerSheet.vue'

/** Lets one of several texts be turned to; gives its index, or nothing. */
export const showSinglePicker = (title: string, items: string[], selectedIndex = 0) =>
  showAppBottomSheet<number>(SinglePickerSheet, { title, items, selectedIndex }, { dims: false })
