/*
 * Offers the options in a bottom sheet and resolves to the tapped one, or to undefined if the user
 * goes back.
 */
import OptionSheet, { type SheetOption } from './OptionSheet.vue'
import { showAppBottomSheet } from './showAppBottomSheet'

export type { SheetOption }

export const showOptionSheet = <O extends SheetOption>(options: O[]) =>
  showAppBottomSheet<O>(OptionSheet, { options })
