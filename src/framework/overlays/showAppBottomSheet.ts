import type { Component } from 'vue'
import { pages } from '../navigation/pageStack'
import BottomSheet from './BottomSheet.vue'

/** Gives true only when the sheet was closed with it. */
export const showAppBottomSheet = async (content: Component) =>
  (await pages.show(BottomSheet, { content }, 'sheet').result) === true
