import type { Component } from 'vue'
import { pages } from '../navigation/pageStack'
import BottomSheet, { type SheetLook } from './BottomSheet.vue'

/** Resolves to the `result` of `usePage().close(result)` in the component. */
export const showAppBottomSheet = <T = true>(content: Component, props: object = {}, look: SheetLook = {}) =>
  pages.show(BottomSheet, { content, props, ...look }, 'sheet').result as Promise<T | undefined>
