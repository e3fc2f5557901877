import OptionSheet, { type SheetOption } from './OptionSheet.vue'
import { showAppBottomSheet } from './showAppBottomSheet'

export type { SheetOption }

/** Offers a few actions or answers; gives the chosen one, or nothing. */
export const showOptionSheet = <O extends SheetOption>(options: O[]) =>
  showAppBottomSheet<O>(OptionSheet, { options })
