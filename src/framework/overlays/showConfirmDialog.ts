/*
 * Asks a question in a dialog and resolves to true only if the result is exactly true; undefined,
 * from leaving without an answer, counts as false.
 */
import { pages } from '../navigation/pageStack'
import ConfirmDialog, { type ConfirmOptions } from './ConfirmDialog.vue'

export const showConfirmDialog = async (title: string, options: ConfirmOptions = {}) =>
  (await pages.show(ConfirmDialog, { title, ...options }).result) === true
