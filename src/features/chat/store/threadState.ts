import type { ChatHistory, ChatMessage } from '@/platform/chatRecords'

/** What the phone knows of a conversation. Nothing here changes it: every function gives what is known afterwards. */
export interface Known {
  /** As the service has given it, without a gap. */
  history: ChatHistory
  /** What has come by itself since then. After a break something may be missing before these. */
  heard: ChatMessage[]
  /** What the user has sent, as long as the service hasn't confirmed it. */
  unsent: ChatMessage[]
}

export const nothing: Known = { history: { messages: [], before: null }, heard: [], unsent: [] }

const idsOf = (messages: ChatMessage[]) => new Set(messages.map(({ id }) => id))
const saidIn = ({ history, heard }: Known) => [...history.messages, ...heard]

/** All of it in order, each message once. */
export function messagesOf(known: Known): ChatMessage[] {
  const said = new Map(saidIn(known).map((message) => [message.id, message]))
  return known.unsent.reduce(placed, [...said.values()])
}

/** Puts a message where it belongs by its time, in place of itself if it is there already. */
function placed(messages: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const others = messages.filter(({ id }) => id !== message.id)
  const place = others.findLastIndex(({ timestamp }) => timestamp <= message.timestamp) + 1
  return [...others.slice(0, place), message, ...others.slice(place)]
}

/**
 * A message as the service tells it now. Answers can be older than what was heard meanwhile, but what was read stays
 * read, and what was taken back stays so. What was sent from here is shown from the phone's own file; only a document
 * is opened from where the service has put it.
 */
function renewed(before: ChatMessage | undefined, told: ChatMessage): ChatMessage {
  if (!before) return told
  const isShownFromHere = before.isSelf && 'address' in before.content && before.content.kind !== 'file'
  return {
    ...told,
    isRead: told.isRead || before.isRead,
    isRecalled: told.isRecalled || before.isRecalled,
    content: isShownFromHere ? before.content : told.content,
  }
}

/** The service has told of a message: a new one, one that was sent from here, or one that has changed. */
export function withTold({ history, heard, unsent }: Known, told: ChatMessage): Known {
  const isTold = ({ id }: ChatMessage) => id === told.id
  const place = history.messages.findLastIndex(isTold)
  if (place >= 0) {
    const messages = history.messages.with(place, renewed(history.messages[place], told))
    history = { ...history, messages }
  } else heard = placed(heard, renewed([...heard, ...unsent].find(isTold), told))
  return { history, heard, unsent: unsent.filter((message) => !isTold(message)) }
}

/** The user sends a message, perhaps once more. One that has arrived after all needs no second try. */
export function withUnsent(known: Known, message: ChatMessage): Known {
  const isThere = saidIn(known).some(({ id }) => id === message.id)
  return isThere ? known : { ...known, unsent: [...without(known, message.id).unsent, message] }
}

/** It couldn't be sent. */
export const withStatus = (known: Known, id: string, status: ChatMessage['status']): Known => ({
  ...known,
  unsent: known.unsent.map((message) => (message.id === id ? { ...message, status } : message)),
})

/** Whether the newest messages go back to what is known, so that nothing is missing between. */
export function reaches({ history }: Known, newest: ChatHistory) {
  const ids = idsOf(newest.messages)
  return !history.messages.length || history.messages.some(({ id }) => ids.has(id))
}

/** The newest messages take the place of what is known from where they begin; of all of it, if they don't reach it. */
export function withNewest(known: Known, newest: ChatHistory): Known {
  const before = new Map(messagesOf(known).map((message) => [message.id, message]))
  const ids = idsOf(newest.messages)
  const joint = known.history.messages.findIndex(({ id }) => ids.has(id))
  const older = known.history.messages.slice(0, Math.max(0, joint))
  const messages = newest.messages.map((message) => renewed(before.get(message.id), message))
  const end = messages.at(-1)?.timestamp ?? 0
  return {
    history: {
      messages: [...older, ...messages],
      before: older.length ? known.history.before : newest.before,
    },
    // What has come since the service was asked.
    heard: known.heard.filter(({ id, timestamp }) => !ids.has(id) && timestamp >= end),
    unsent: known.unsent.filter(({ id }) => !ids.has(id)),
  }
}

/** Older ones in front. The service may begin further down than it was asked to. */
export function withOlder(known: Known, { messages, before }: ChatHistory): Known {
  const ids = idsOf(saidIn(known))
  const older = messages.filter(({ id }) => !ids.has(id))
  return { ...known, history: { messages: [...older, ...known.history.messages], before } }
}

export function without({ history, heard, unsent }: Known, gone: string): Known {
  const left = (messages: ChatMessage[]) => messages.filter(({ id }) => id !== gone)
  return {
    history: { ...history, messages: left(history.messages) },
    heard: left(heard),
    unsent: left(unsent),
  }
}

/** Only how it ends: enough to show until the service has been asked again. */
export const withoutPast = (known: Known, kept: number): Known => ({
  ...nothing,
  heard: saidIn(known).slice(-kept),
  unsent: known.unsent,
})
