/*
 * Builds and shows the menu for a message, then runs the chosen entry. The entries depend on the
 * message's content, sender, state and age, and each one carries its own action, so the menu
 * itself needs no knowledge of the thread.
 */
import type { Component } from 'vue'
import CopyIcon from '~icons/ri/file-copy-line'
import DeleteIcon from '~icons/ri/delete-bin-line'
import RecallIcon from '~icons/ri/arrow-go-back-line'
import { pages } from '@/framework/navigation/pageStack'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showToast } from '@/framework/overlays/toasts'
import type { ChatMessage } from '@/platform/chatRecords'
import { device } from '@/platform/device'
import type { Thread } from '../store/Thread'
import MessageMenu from './MessageMenu.vue'

export interface MenuEntry {
  label: string
  icon: Component
  run: () => unknown
}

/** In seconds. The chat service refuses to recall older messages. */
const recallLimit = 120

function entriesFor(thread: Thread, message: ChatMessage): MenuEntry[] {
  const { content, isSelf, status, timestamp } = message
  // Decided once, when the menu opens. The timestamp is in seconds, unlike `Date.now()`. A message
  // sent 119 seconds ago can be recalled, one sent 120 seconds ago can't.
  const canRecall = isSelf && status === 'sent' && Date.now() / 1000 - timestamp < recallLimit
  return [
    ...(content.kind === 'text' ? [{ label: '复制', icon: CopyIcon, run: () => copy(content.text) }] : []),
    ...(canRecall ? [{ label: '撤回', icon: RecallIcon, run: () => thread.recall(message) }] : []),
    { label: '删除', icon: DeleteIcon, run: () => remove(thread, message) },
  ]
}

async function copy(text: string) {
  // Awaited first, so the toast appears only if copying succeeded.
  await device.copyText(text)
  showToast('已复制')
}

async function remove(thread: Thread, message: ChatMessage) {
  if (await showConfirmDialog('删除该消息？', { confirmText: '删除' })) await thread.remove(message)
}

export async function showMessageMenu(thread: Thread, message: ChatMessage, place: DOMRect) {
  const chosen = await pages.show(MessageMenu, { entries: entriesFor(thread, message), place }).result
  // Without a choice there is nothing to run.
  await (chosen as MenuEntry | undefined)?.run()
}
