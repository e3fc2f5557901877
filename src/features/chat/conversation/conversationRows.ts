import { formatDate } from '@/data/values'
import type { ChatMessage } from '@/platform/chatRecords'
import { chatTimeLabel } from '@/shared/chatTimeLabel'
import { CallMessageParser } from '../custom/CallMessageParser'

export type ConversationRow =
  | { kind: 'time'; key: string; timestamp: number }
  | { kind: 'unread'; key: string }
  | { kind: 'message'; key: string; message: ChatMessage }

/** So many seconds without a message are worth a line with the time. */
const pause = 5 * 60

/** The signalling of calls can be kept out of the history. */
export const filterShownMessages = (messages: ChatMessage[]) =>
  messages.filter((message) => message.content.kind !== 'custom' || !new CallMessageParser(message).excluded)

/** With the time of the day also where a list would leave it out. */
export function messageTimeLabel(timestamp: number) {
  const date = new Date(timestamp * 1000)
  const label = chatTimeLabel(date)
  const clock = formatDate(date, 'HH:mm')
  if (label === '刚刚') return clock
  return label.includes(clock) ? label : `${label} ${clock}`
}

/**
 * What stands in a conversation, one below the other. A row never changes because of what comes in front of it: the
 * time above the first known message shows only once it is known that nothing precedes it.
 */
export function conversationRows(messages: ChatMessage[], hasOlder: boolean, firstUnread: string | null) {
  const rows: ConversationRow[] = []
  let last = hasOlder ? Infinity : -Infinity
  for (const message of messages) {
    const { id, timestamp } = message
    if (timestamp - last > pause) rows.push({ kind: 'time', key: `time-${id}`, timestamp })
    if (id === firstUnread) rows.push({ kind: 'unread', key: 'unread' })
    rows.push({ kind: 'message', key: id, message })
    last = timestamp
  }
  return rows
}

const isSaidByOthers = ({ isSelf, isRecalled, content }: ChatMessage) =>
  !isSelf && !isRecalled && content.kind !== 'tip'

export const isFromOthers = (row: ConversationRow) => row.kind === 'message' && isSaidByOthers(row.message)

/** The oldest of the last `count` messages that others have written; null while it isn't known. */
export function firstUnreadOf(messages: ChatMessage[], count: number): string | null {
  return (count > 0 && messages.filter(isSaidByOthers).at(-count)?.id) || null
}
