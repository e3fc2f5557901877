import { expect, test } from 'vitest'
import type { ChatHistory, ChatMessage } from '@/platform/chatRecords'
import {
  emptyState,
  messagesOf,
  overlaps,
  truncated,
  withMessage,
  withNewest,
  withOlder,
  without,
  withStatus,
  withUnsent,
  type ThreadState,
} from './threadState'

/** The id is the timestamp as well. */
const message = (id: number, more: Partial<ChatMessage> = {}) =>
  ({
    id: String(id),
    timestamp: id,
    status: 'sent',
    isRead: false,
    isRecalled: false,
    content: { kind: 'text', text: '' },
    ...more,
  }) as ChatMessage
const range = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)
/** The conversation begins with message 1. */
const page = (from: number, to: number): ChatHistory => ({
  messages: range(from, to).map((id) => message(id)),
  before: from > 1 ? String(from) : null,
})
const own = (id: number, status: ChatMessage['status'] = 'sending') => message(id, { isSelf: true, status })

const some: ThreadState = { ...emptyState, history: page(11, 20) }
const receive = (state: ThreadState, ...ids: number[]) =>
  ids.map((id) => message(id)).reduce(withMessage, state)
const idsOf = (state: ThreadState) => messagesOf(state).map(({ id }) => Number(id))

test.each<[string, ThreadState, number[], string | null]>([
  ['a first response', withNewest(emptyState, page(16, 20)), range(16, 20), '16'],
  ['an overlap', withNewest(some, page(18, 22)), range(11, 22), '11'],
  ['a gap that the response fills', withNewest(some, page(20, 29)), range(11, 29), '11'],
  ['a gap that the response doesn’t fill', withNewest(some, page(40, 44)), range(40, 44), '40'],
  ['a response longer than the history', withNewest(some, page(6, 20)), range(6, 20), '6'],
  ['a cleared conversation', withNewest(some, emptyState.history), [], null],
  [
    'messages received during the request',
    withNewest(receive(some, 21, 22, 23), page(18, 22)),
    range(11, 23),
    '11',
  ],
  [
    'a message deleted on another phone',
    withNewest(some, without({ ...emptyState, history: page(16, 20) }, '19').history),
    [...range(11, 18), 20],
    '11',
  ],
  ['messages received out of order', receive(some, 22, 21, 22), range(11, 22), '11'],
  ['older messages', withOlder(some, page(6, 10)), range(6, 20), '6'],
  ['older messages that repeat known ones', withOlder(some, page(1, 12)), range(1, 20), null],
  ['a truncated state', truncated(receive(some, 21), 4), range(18, 21), null],
  ['a deleted first message', without(some, '11'), range(12, 20), '11'],
  ['an unsent message', receive(withUnsent(some, own(21)), 22), range(11, 22), '11'],
  [
    'an unsent message that the response contains',
    withNewest(withUnsent(some, own(21)), page(18, 21)),
    range(11, 21),
    '11',
  ],
  [
    'an unsent message between two others',
    withUnsent(withUnsent(receive(some, 22), own(21)), own(23)),
    [...range(11, 20), 21, 22, 23],
    '11',
  ],
])('has neither gaps nor duplicates after %s', (_, state, ids, before) => {
  expect(idsOf(state)).toEqual(ids)
  expect(state.history.before).toBe(before)
})

test('detects a gap before received messages', () => {
  const afterGap = receive(some, 40)
  expect(overlaps(afterGap, page(36, 40))).toBe(false)
  expect(overlaps(afterGap, page(20, 40))).toBe(true)
  expect(overlaps(emptyState, page(36, 40))).toBe(true)
})

test('keeps a confirmed message as sent after a lost response', () => {
  const arrived = withMessage(withUnsent(some, own(21)), message(21))
  const lost = withStatus(arrived, '21', 'waiting')
  expect(withUnsent(lost, own(21))).toEqual(arrived)
  expect(messagesOf(lost).at(-1)!.status).toBe('sent')
})

test('keeps messages read and recalled after an outdated response', () => {
  const sending = withUnsent(some, own(21))
  const marked = [message(21, { isRead: true }), message(20, { isRecalled: true })].reduce(
    withMessage,
    sending,
  )
  for (const outdated of [withMessage(marked, message(21)), withNewest(marked, page(16, 21))])
    expect(messagesOf(outdated).slice(-2)).toMatchObject([{ isRecalled: true }, { isRead: true }])
})

test('shows a sent picture from the local file', () => {
  const content = (address: string) => ({ kind: 'picture' as const, address, width: 1, height: 1 })
  const sending = withUnsent(some, { ...own(21), content: content('/local') })
  const sent = withMessage(sending, message(21, { content: content('https://there') }))
  expect(messagesOf(sent).at(-1)!.content).toEqual(content('/local'))
})

test('keeps the order of messages that the service receives late', () => {
  const sending = [own(21), own(22)].reduce(withUnsent, some)
  expect(idsOf(withMessage(sending, message(21, { timestamp: 23 })))).toEqual(range(11, 22))
})
