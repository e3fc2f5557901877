/*
 * Checks how messages become rows, where the unread marker goes and how times are labelled. The
 * table at the end runs each message through both the summary for the conversation list and the
 * notice, because the two can differ for the same message.
 */
import { expect, test } from 'vitest'
import type { ChatMessage } from '@/platform/chatRecords'
import { formatLastMessageSummary } from '../tab/lastMessageSummary'
import { conversationRows, firstUnreadOf, messageTimeLabel } from './conversationRows'
import { noticeOf } from './tipTexts'

/**
 * The text equals the id. The 'c2c_' conversation matters for recalled messages, which name the
 * sender only elsewhere.
 */
const message = (id: string, timestamp: number, more: Partial<ChatMessage> = {}) =>
  ({
    id,
    timestamp,
    content: { kind: 'text', text: id },
    conversationID: 'c2c_a',
    nickName: '阿禾',
    ...more,
  }) as ChatMessage

test('keeps the rows when older messages are added', () => {
  const newest = [message('c', 1000), message('d', 1010)]
  const before = conversationRows(newest, true, null)
  expect(before.map(({ key }) => key)).toEqual(['c', 'd'])
  // The 890 seconds between 'b' and 'c' exceed the pause, so 'c' gets a time that was withheld
  // before. The keys of 'c' and 'd' stay the same.
  const after = conversationRows([message('a', 100), message('b', 110), ...newest], false, null)
  expect(after.map(({ key }) => key)).toEqual(['time-a', 'a', 'b', 'time-c', 'c', 'd'])
})

test('counts only messages from others as unread', () => {
  const messages = [
    message('a', 1),
    message('b', 2),
    message('own', 3, { isSelf: true }),
    message('tip', 4, { content: { kind: 'tip', event: 'other', operator: '', members: [] } }),
    message('c', 5),
  ]
  // Only 'a', 'b' and 'c' count, from the end. A count of 4 reaches beyond them and gives null.
  expect([0, 1, 2, 3, 4].map((count) => firstUnreadOf(messages, count))).toEqual([null, 'c', 'b', 'a', null])
})

test('labels an old message with its date and time', () => {
  // Months start at 0, so 4 is May. The date is built in local time, which keeps the expected
  // label independent of the time zone.
  const date = new Date(2020, 4, 6, 7, 8)
  expect(messageTimeLabel(date.getTime() / 1000)).toBe('2020-05-06 07:08')
  expect(messageTimeLabel(Date.now() / 1000)).toMatch(/^\d\d:\d\d$/)
})

/**
 * Strings pass through unencoded, which allows a payload that isn't JSON.
 */
const custom = (data: unknown, extension: unknown = '') => ({
  kind: 'custom' as const,
  data: typeof data === 'string' ? data : JSON.stringify(data),
  extension: JSON.stringify(extension),
})

test.each<[string, Partial<ChatMessage>, string, string | null]>([
  ['a text', { content: { kind: 'text', text: '好' } }, '好', null],
  ['a file', { content: { kind: 'file', address: '', fileName: 'a.pdf', size: 1 } }, '[文件] a.pdf', null],
  ['a recalled text', { isRecalled: true }, '对方 撤回了一条消息', '对方 撤回了一条消息'],
  ['a notice', { content: custom({ text: '报名已截止', link: '' }) }, '报名已截止', '报名已截止'],
  [
    'a new group',
    { conversationID: 'group_a', content: custom({ businessID: 'group_create', opUser: 'A', content: 'B' }) },
    '',
    'AB',
  ],
  ['an unknown payload', { content: custom({ businessID: 'x' }) }, '', null],
  ['a payload that isn’t JSON', { content: custom('group_create') }, '', null],
])('shows %s in the list and as a notice', (_, more, summary, notice) => {
  const shown = message('a', 1, more)
  expect([formatLastMessageSummary(shown), noticeOf(shown)]).toEqual([summary, notice])
})
