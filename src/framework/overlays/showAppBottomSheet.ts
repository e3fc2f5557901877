import type { Component } from 'vue'
import { pages } from '../navigation/pageStack'
import BottomSheet, { type SheetLook } from './BottomSheet.vue'

/**
 * Shows a view on a sheet at the lower edge. It closes by a tap beside it, by dragging it down, by the back key,
 * or by `usePage().close(result)` in the view, and gives that result.
 */
export const showAppBottomSheet = <T = true>(content: Component, props: object = {}, look: SheetLook = {}) =>
  pages.show(BottomSheet, { content, props, ...look }, 'sheet').result as Promise<T | undefined>
