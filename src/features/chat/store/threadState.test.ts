import { expect, test } from 'vitest'
import type { ChatHistory, ChatMessage } from '@/platform/chatRecords'
import {
  messagesOf,
  nothing,
  reaches,
  withNewest,
  withOlder,
  without,
  withoutPast,
  withStatus,
  withTold,
  withUnsent,
  type Known,
} from './known'

/** The message 7 was written at 7. */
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
/** Those from one number to another; the first message of all is 1. */
const page = (from: number, to: number): ChatHistory => ({
  messages: range(from, to).map((id) => message(id)),
  before: from > 1 ? String(from) : null,
})
const own = (id: number, status: ChatMessage['status'] = 'sending') => message(id, { isSelf: true, status })

const some: Known = { ...nothing, history: page(11, 20) }
const hear = (known: Known, ...ids: number[]) => ids.map((id) => message(id)).reduce(withTold, known)
const idsOf = (known: Known) => messagesOf(known).map(({ id }) => Number(id))

test.each<[string, Known, number[], string | null]>([
  ['the first look', withNewest(nothing, page(16, 20)), range(16, 20), '16'],
  ['an overlap', withNewest(some, page(18, 22)), range(11, 22), '11'],
  ['a gap that the answer fills', withNewest(some, page(20, 29)), range(11, 29), '11'],
  ['a gap that is too long', withNewest(some, page(40, 44)), range(40, 44), '40'],
  ['more than what is known', withNewest(some, page(6, 20)), range(6, 20), '6'],
  ['a conversation that was emptied', withNewest(some, nothing.history), [], null],
  ['news that overtake the answer', withNewest(hear(some, 21, 22, 23), page(18, 22)), range(11, 23), '11'],
  [
    'one deleted elsewhere',
    withNewest(some, without({ ...nothing, history: page(16, 20) }, '19').history),
    [...range(11, 18), 20],
    '11',
  ],
  ['news out of order', hear(some, 22, 21, 22), range(11, 22), '11'],
  ['older ones', withOlder(some, page(6, 10)), range(6, 20), '6'],
  ['older ones that begin among the known', withOlder(some, page(1, 12)), range(1, 20), null],
  ['a past that is let go', withoutPast(hear(some, 21), 4), range(18, 21), null],
  ['a deleted beginning', without(some, '11'), range(12, 20), '11'],
  ['one on its way', hear(withUnsent(some, own(21)), 22), range(11, 22), '11'],
  [
    'one on its way that the answer has',
    withNewest(withUnsent(some, own(21)), page(18, 21)),
    range(11, 21),
    '11',
  ],
  [
    'a failed one that is sent again',
    withUnsent(withUnsent(hear(some, 22), own(21)), own(23)),
    [...range(11, 20), 21, 22, 23],
    '11',
  ],
])('%s leaves nothing out and nothing twice', (_, known, ids, before) => {
  expect(idsOf(known)).toEqual(ids)
  expect(known.history.before).toBe(before)
})

test('what has come by itself closes no gap', () => {
  const afterBreak = hear(some, 40)
  expect(reaches(afterBreak, page(36, 40))).toBe(false)
  expect(reaches(afterBreak, page(20, 40))).toBe(true)
  expect(reaches(nothing, page(36, 40))).toBe(true)
})

test('a message that has arrived is not in doubt any more, whatever becomes of its answer', () => {
  const arrived = withTold(withUnsent(some, own(21)), message(21))
  const lost = withStatus(arrived, '21', 'waiting')
  expect(withUnsent(lost, own(21))).toEqual(arrived)
  expect(messagesOf(lost).at(-1)!.status).toBe('sent')
})

test('read stays read, and taken back stays taken back, however late an older answer comes', () => {
  const sending = withUnsent(some, own(21))
  const marked = withTold(withTold(sending, message(21, { isRead: true })), message(20, { isRecalled: true }))
  for (const late of [withTold(marked, message(21)), withNewest(marked, page(16, 21))])
    expect(messagesOf(late).slice(-2)).toMatchObject([{ isRecalled: true }, { isRead: true }])
})

test('a picture that was sent from here is shown from here', () => {
  const content = (address: string) => ({ kind: 'picture' as const, address, width: 1, height: 1 })
  const sending = withUnsent(some, { ...own(21), content: content('/local') })
  const sent = withTold(sending, message(21, { content: content('https://there') }))
  expect(messagesOf(sent).at(-1)!.content).toEqual(content('/local'))
})
