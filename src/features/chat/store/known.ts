import type { ChatHistory, ChatMessage } from '@/platform/chatRecords'

/** What the phone knows of a conversation. Nothing here changes it: every function gives what is known afterwards. */
export interface Known {
  /** As the service has given them, one after the other without a gap, the oldest first. */
  pages: ChatHistory[]
  /** What has come by itself since then. After a break something may be missing before these. */
  heard: ChatMessage[]
  /** What the user has sent, as long as the service hasn't confirmed it. */
  unsent: ChatMessage[]
}

const idsOf = (messages: ChatMessage[]) => new Set(messages.map(({ id }) => id))
const saidIn = ({ pages, heard }: Known) => [...pages.flatMap(({ messages }) => messages), ...heard]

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
export function withTold({ pages, heard, unsent }: Known, told: ChatMessage): Known {
  const isTold = ({ id }: ChatMessage) => id === told.id
  const renew = (message: ChatMessage) => (isTold(message) ? renewed(message, told) : message)
  const page = pages.findLastIndex(({ messages }) => messages.some(isTold))
  if (page >= 0) pages = pages.with(page, { ...pages[page], messages: pages[page].messages.map(renew) })
  else heard = placed(heard, renewed([...heard, ...unsent].find(isTold), told))
  return { pages, heard, unsent: unsent.filter((message) => !isTold(message)) }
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

/** Whether pages reach back to what is known, so that nothing is missing between. */
export function reaches({ pages }: Known, newest: ChatHistory[]) {
  const ids = idsOf(newest.flatMap(({ messages }) => messages))
  return (
    pages.every(({ messages }) => !messages.length) ||
    pages.some((page) => page.messages.some(({ id }) => ids.has(id)))
  )
}

/** The service's newest pages take the place of what is known from where they begin; all of it, if they don't reach it. */
export function withNewest(known: Known, newest: ChatHistory[]): Known {
  const before = new Map(messagesOf(known).map((message) => [message.id, message]))
  const pages = newest.map((page) => ({
    ...page,
    messages: page.messages.map((message) => renewed(before.get(message.id), message)),
  }))
  const messages = pages.flatMap(({ messages }) => messages)
  const ids = idsOf(messages)
  const end = messages.at(-1)?.timestamp ?? 0
  return {
    pages: [...pagesBefore(known.pages, ids), ...pages],
    // What has come since the service was asked.
    heard: known.heard.filter(({ id, timestamp }) => !ids.has(id) && timestamp >= end),
    unsent: known.unsent.filter(({ id }) => !ids.has(id)),
  }
}

function pagesBefore(pages: ChatHistory[], ids: Set<string>): ChatHistory[] {
  const joint = pages.findIndex(({ messages }) => messages.some(({ id }) => ids.has(id)))
  if (joint < 0) return []
  const { messages, before } = pages[joint]
  const older = messages.slice(
    0,
    messages.findIndex(({ id }) => ids.has(id)),
  )
  return [...pages.slice(0, joint), ...(older.length ? [{ messages: older, before }] : [])]
}

/** Older pages in front. The service may begin further down than it was asked to. */
export function withOlder(known: Known, older: ChatHistory[]): Known {
  const ids = idsOf(saidIn(known))
  const pages = older.map((page) => ({ ...page, messages: page.messages.filter(({ id }) => !ids.has(id)) }))
  return { ...known, pages: [...pages, ...known.pages] }
}

export function without({ pages, heard, unsent }: Known, gone: string): Known {
  const left = (messages: ChatMessage[]) => messages.filter(({ id }) => id !== gone)
  return {
    pages: pages.map((page) => ({ ...page, messages: left(page.messages) })),
    heard: left(heard),
    unsent: left(unsent),
  }
}

/** The last pages, with so many messages at the least. */
export function withoutPast(known: Known, kept: number): Known {
  let count = known.heard.length
  const first = known.pages.findLastIndex(({ messages }) => (count += messages.length) >= kept)
  return { ...known, pages: known.pages.slice(Math.max(0, first)) }
}
