/*
 * Turns the messages of a conversation into the rows its page displays. Unneeded call signalling
 * is filtered out first, then the first unread message is found by counting back from the newest.
 * A single pass finally adds times and the unread marker, which requires the messages in order
 * from oldest to newest.
 */
import { formatDate } from '@/data/dates'
import type { ChatMessage } from '@/platform/chatRecords'
import { chatTimeLabel } from '@/shared/chatTimeLabel'
import { CallMessageParser } from '../custom/CallMessageParser'

export type ConversationRow =
  | { kind: 'time'; key: string; timestamp: number }
  | { kind: 'unread'; key: string }
  | { kind: 'message'; key: string; message: ChatMessage }

/** In seconds. */
const pause = 5 * 60

export const filterShownMessages = (messages: ChatMessage[]) =>
  messages.filter((message) => message.content.kind !== 'custom' || !new CallMessageParser(message).excluded)

/** Like `chatTimeLabel`, but always with the time of day. */
export function messageTimeLabel(timestamp: number) {
  const date = new Date(timestamp * 1000)
  const label = chatTimeLabel(date)
  const clock = formatDate(date, 'HH:mm')
  if (label === '刚刚') return clock
  // Appends the clock only if the label lacks it, so that it never appears twice.
  return label.includes(clock) ? label : `${label} ${clock}`
}

/** Hides the time above the first message while there are older ones, which could change it. */
export function conversationRows(messages: ChatMessage[], hasOlder: boolean, firstUnread: string | null) {
  const rows: ConversationRow[] = []
  // Infinity makes the first difference negative, which hides the time. -Infinity makes it larger
  // than any pause, which shows it.
  let last = hasOlder ? Infinity : -Infinity
  for (const message of messages) {
    const { id, timestamp } = message
    // A gap of exactly 300 seconds adds no time. The key uses the message's id, not its position,
    // so rows added above don't change it.
    if (timestamp - last > pause) rows.push({ kind: 'time', key: `time-${id}`, timestamp })
    if (id === firstUnread) rows.push({ kind: 'unread', key: 'unread' })
    rows.push({ kind: 'message', key: id, message })
    last = timestamp
  }
  return rows
}

const isMessageOfOthers = ({ isSelf, isRecalled, content }: ChatMessage) =>
  !isSelf && !isRecalled && content.kind !== 'tip'

export const isFromOthers = (row: ConversationRow) => row.kind === 'message' && isMessageOfOthers(row.message)

/** Null if the message isn't loaded. */
export function firstUnreadOf(messages: ChatMessage[], count: number): string | null {
  // With more unread messages than loaded ones, `at` gives undefined, which becomes null.
  return (count > 0 && messages.filter(isMessageOfOthers).at(-count)?.id) || null
}
