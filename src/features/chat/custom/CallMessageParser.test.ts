/*
 * Checks how call signalling is read: the action, the medium, the text and whether the message is
 * hidden. The table covers outgoing and incoming, private and group calls, because the wording
 * depends on both.
 */
import { beforeAll, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeImUserId } from '@/data/storedKeys'
import type { ChatMessage } from '@/platform/chatRecords'
import { CallMessageParser } from './CallMessageParser'

// The parser compares the inviter with the stored user id to tell caller from callee, so the id
// has to be stored before the first test.
beforeAll(async () => {
  await KeyValueStore.open()
  storeImUserId('me')
})

/**
 * Encodes the call as JSON inside the JSON of the signalling, the two layers that the parser
 * unwraps.
 */
const callMessage = (signalling: object, call: object, marks: object = {}) =>
  ({
    sender: 'a',
    nickName: '阿禾',
    ...marks,
    content: {
      kind: 'custom',
      extension: '',
      data: JSON.stringify({ ...signalling, data: JSON.stringify({ businessID: 'av_call', ...call }) }),
    },
  }) as ChatMessage

const byMe = { data: { cmd: 'videoCall', inviter: 'me' } }
const byOther = { data: { cmd: 'audioCall', inviter: 'a' } }

// The finished calls have no inner `data`, so `call_end` alone makes them a hangup. 59 gives 00:59
// and 3600 gives 60:00, as minutes don't roll over into hours. Rejected calls lack a `call_type`,
// so their medium stays unknown.
test.each([
  ['an outgoing call', { actionType: 1 }, byMe, 'send', 'video', '发起通话'],
  [
    'a finished call',
    { actionType: 1 },
    { call_type: 1, call_end: 59 },
    'hangup',
    'audio',
    '通话时长：00:59',
  ],
  ['a long call', { actionType: 1 }, { call_type: 2, call_end: 3600 }, 'hangup', 'video', '通话时长：60:00'],
  ['an outgoing call that was rejected', { actionType: 4 }, byMe, 'reject', 'unknown', '对方已拒绝'],
  ['an incoming call that was rejected', { actionType: 4 }, byOther, 'reject', 'unknown', '已拒绝'],
  ['a busy line', { actionType: 4 }, { ...byMe, line_busy: '' }, 'lineBusy', 'unknown', '对方忙线中'],
  ['a call to a group', { actionType: 1, groupID: 'g' }, byOther, 'send', 'audio', '阿禾发起了群通话'],
  [
    'an unanswered group call',
    { actionType: 5, groupID: 'g', inviteeList: ['a', 'b'] },
    byOther,
    'timeout',
    'unknown',
    'a、b未接听',
  ],
  ['an unknown action', { actionType: 9 }, {}, 'unknown', 'unknown', '未知通话'],
])('describes %s', (_, signalling, call, action, media, text) => {
  const parsed = new CallMessageParser(callMessage(signalling, call))
  expect(parsed).toMatchObject({ isCallMessage: true, text, excluded: false, action, media })
})

test('hides signalling that only the phones need', () => {
  // Both marks are needed, since one alone doesn't hide a message.
  const marks = { isExcludedFromLastMessage: true, isExcludedFromUnreadCount: true }
  expect(new CallMessageParser(callMessage({ actionType: 3 }, byMe, marks)).excluded).toBe(true)
  expect(new CallMessageParser({ content: { kind: 'text', text: '{}' } } as ChatMessage).isCallMessage).toBe(
    false,
  )
})
