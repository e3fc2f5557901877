import { KeyValueStore } from '@/data/keyValueStore'
import type { ChatMessage } from '@/platform/chatRecords'

interface Unsent {
  draft: string
  messages: ChatMessage[]
}

const key = 'chatUnsent'
const readAll = () => (KeyValueStore.getJson(key) ?? {}) as Record<string, Unsent>

/** Files are gone with the run that has picked them. */
const isKept = ({ content }: ChatMessage) => !('address' in content)

/**
 * What a former run has not got rid of. A message that it was just sending has still the same id, and goes out again;
 * one that the service has refused stays with the user.
 */
export function readUnsent(conversationID: string): Unsent {
  const { draft = '', messages = [] } = readAll()[conversationID] ?? {}
  const statusOf = ({ status }: ChatMessage) => (status === 'sending' ? 'waiting' : status)
  return { draft, messages: messages.map((message) => ({ ...message, status: statusOf(message) })) }
}

export const conversationsWithUnsent = () => Object.keys(readAll())

export function keepUnsent(conversationID: string, draft: string, messages: ChatMessage[]) {
  const { [conversationID]: _, ...others } = readAll()
  const kept = messages.filter(isKept)
  const all = draft || kept.length ? { ...others, [conversationID]: { draft, messages: kept } } : others
  void KeyValueStore.setJson(key, all)
}

export const forgetUnsent = () => void KeyValueStore.setJson(key, {})
