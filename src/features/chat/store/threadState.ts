import type { ChatHistory, ChatMessage } from '@/platform/chatRecords'

/** Messages of a conversation. Immutable: the functions below return a new state. */
export interface ThreadState {
  /** Loaded from the service, without gaps. */
  history: ChatHistory
  /** Pushed by the service since then. After a lost connection, messages can be missing before these. */
  received: ChatMessage[]
  /** Written by the user, and not yet confirmed by the service. */
  unsent: ChatMessage[]
}

export const emptyState: ThreadState = { history: { messages: [], before: null }, received: [], unsent: [] }

const idsOf = (messages: ChatMessage[]) => new Set(messages.map(({ id }) => id))
const confirmedIn = ({ history, received }: ThreadState) => [...history.messages, ...received]

export function messagesOf(state: ThreadState): ChatMessage[] {
  const confirmed = new Map(confirmedIn(state).map((message) => [message.id, message]))
  return state.unsent.reduce(insertByTime, [...confirmed.values()])
}

function insertByTime(messages: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const others = messages.filter(({ id }) => id !== message.id)
  const place = others.findLastIndex(({ timestamp }) => timestamp <= message.timestamp) + 1
  return [...others.slice(0, place), message, ...others.slice(place)]
}

/** Responses can be outdated, so read and recalled messages stay so. Sent media keep the local file. */
function merge(before: ChatMessage | undefined, update: ChatMessage): ChatMessage {
  if (!before) return update
  const showsLocalFile = before.isSelf && 'address' in before.content && before.content.kind !== 'file'
  return {
    ...update,
    isRead: update.isRead || before.isRead,
    isRecalled: update.isRecalled || before.isRecalled,
    content: showsLocalFile ? before.content : update.content,
  }
}

export function withMessage({ history, received, unsent }: ThreadState, update: ChatMessage): ThreadState {
  const isSame = ({ id }: ChatMessage) => id === update.id
  const place = history.messages.findLastIndex(isSame)
  if (place >= 0) {
    const messages = history.messages.with(place, merge(history.messages[place], update))
    history = { ...history, messages }
  } else received = insertByTime(received, merge([...received, ...unsent].find(isSame), update))
  // Messages written after this one stay below it, although the service has received it later than they were written.
  const sent = unsent.findIndex(isSame)
  const { timestamp } = update
  const later = unsent
    .slice(sent + 1)
    .map((other) => (other.timestamp < timestamp ? { ...other, timestamp } : other))
  return { history, received, unsent: sent < 0 ? unsent : [...unsent.slice(0, sent), ...later] }
}

/** Changes nothing if the service already has the message, as after a lost response. */
export function withUnsent(state: ThreadState, message: ChatMessage): ThreadState {
  const isConfirmed = confirmedIn(state).some(({ id }) => id === message.id)
  return isConfirmed ? state : { ...state, unsent: [...without(state, message.id).unsent, message] }
}

export const withStatus = (state: ThreadState, id: string, status: ChatMessage['status']): ThreadState => ({
  ...state,
  unsent: state.unsent.map((message) => (message.id === id ? { ...message, status } : message)),
})

/** False if messages may be missing between the history and the newest ones. */
export function overlaps({ history }: ThreadState, newest: ChatHistory) {
  const ids = idsOf(newest.messages)
  return !history.messages.length || history.messages.some(({ id }) => ids.has(id))
}

/** Whether a waiting message may be older than these. The service has it if only its response was lost. */
export function hasWaitingBefore({ unsent }: ThreadState, { messages }: ChatHistory) {
  const start = messages[0]?.timestamp ?? 0
  return unsent.some(({ status, timestamp }) => status === 'waiting' && timestamp < start)
}

/** Replaces the end of the history, or all of it if there is a gap before the newest messages. */
export function withNewest(state: ThreadState, newest: ChatHistory): ThreadState {
  const before = new Map(messagesOf(state).map((message) => [message.id, message]))
  const ids = idsOf(newest.messages)
  const overlap = state.history.messages.findIndex(({ id }) => ids.has(id))
  const older = state.history.messages.slice(0, Math.max(0, overlap))
  const messages = newest.messages.map((message) => merge(before.get(message.id), message))
  const end = messages.at(-1)?.timestamp ?? 0
  return {
    history: {
      messages: [...older, ...messages],
      before: older.length ? state.history.before : newest.before,
    },
    // Received during the request.
    received: state.received.filter(({ id, timestamp }) => !ids.has(id) && timestamp >= end),
    unsent: state.unsent.filter(({ id }) => !ids.has(id)),
  }
}

/** The response can repeat known messages. */
export function withOlder(state: ThreadState, { messages, before }: ChatHistory): ThreadState {
  const ids = idsOf(confirmedIn(state))
  const older = messages.filter(({ id }) => !ids.has(id))
  return { ...state, history: { messages: [...older, ...state.history.messages], before } }
}

export function without({ history, received, unsent }: ThreadState, removed: string): ThreadState {
  const rest = (messages: ChatMessage[]) => messages.filter(({ id }) => id !== removed)
  return {
    history: { ...history, messages: rest(history.messages) },
    received: rest(received),
    unsent: rest(unsent),
  }
}

/** Keeps the last `count` messages, to show them until the history is loaded again. */
export const truncated = (state: ThreadState, count: number): ThreadState => ({
  ...emptyState,
  received: confirmedIn(state).slice(-count),
  unsent: state.unsent,
})
