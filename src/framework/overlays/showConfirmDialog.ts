import { pages } from '../navigation/pageStack'
import ConfirmDialog, { type ConfirmOptions } from './ConfirmDialog.vue'

/** Asks the user. Only the confirm button gives true. */
export const showConfirmDialog = async (title: string, options: ConfirmOptions = {}) =>
  (await pages.show(ConfirmDialog, { title, ...options }).result) === true
