import { KeyValueStore } from '@/data/keyValueStore'
import type { ChatMessage } from '@/platform/chatRecords'
import { storedFiles } from '@/platform/storedFiles'

interface Unsent {
  draft: string
  messages: ChatMessage[]
}

const key = 'chatUnsent'
const readAll = () => (KeyValueStore.getJson(key) ?? {}) as Record<string, Unsent>

function filesOf({ content }: ChatMessage) {
  if (!('address' in content)) return []
  return content.kind === 'video' ? [content.address, content.cover] : [content.address]
}

export const readDraft = (conversationID: string) => readAll()[conversationID]?.draft ?? ''

/** Skips messages whose files are missing. */
export async function restoreUnsent(conversationID: string): Promise<ChatMessage[]> {
  const { messages = [] } = readAll()[conversationID] ?? {}
  const restored = await Promise.all(
    messages.map((message) => Promise.all(filesOf(message).map(storedFiles.restore))),
  )
  return messages
    .filter((_, index) => restored[index].every(Boolean))
    .map((message) => ({ ...message, status: message.status === 'sending' ? 'waiting' : message.status }))
}

export const conversationsWithUnsent = () => Object.keys(readAll())

export function storeUnsent(conversationID: string, draft: string, messages: ChatMessage[]) {
  const { [conversationID]: previous, ...others } = readAll()
  const all = draft || messages.length ? { ...others, [conversationID]: { draft, messages } } : others
  void KeyValueStore.setJson(key, all)

  const [before, now] = [previous?.messages ?? [], messages].map((list) => new Set(list.flatMap(filesOf)))
  for (const path of now) if (!before.has(path)) storedFiles.store(path)
  for (const path of before) if (!now.has(path)) storedFiles.remove(path)
}

export function clearUnsent() {
  void KeyValueStore.setJson(key, {})
  storedFiles.clear()
}
