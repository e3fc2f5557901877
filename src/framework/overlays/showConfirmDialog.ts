import { h, type Component } from 'vue'
import { pages } from '../navigation/pageStack'
import ConfirmDialog, { type ConfirmOptions } from './ConfirmDialog.vue'

/**
 * Asks the user. Gives true for confirm and false for cancel, unless `onConfirm` or `onCancel` answer
 * otherwise, and false when the dialog is closed without a button.
 */
export async function showConfirmDialog(
  title: string,
  options: ConfirmOptions & { content?: Component } = {},
) {
  const { content, ...props } = options
  const dialog = content ? () => h(ConfirmDialog, { title, ...props }, () => h(content)) : ConfirmDialog
  const answer = await pages.show(dialog, content ? {} : { title, ...props }).result
  return answer instanceof Function ? ((await answer()) as boolean) : answer === true
}
