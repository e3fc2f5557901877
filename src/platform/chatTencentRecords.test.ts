import type { Conversation, Group, Message } from '@tencentcloud/chat'
import { expect, test } from 'vitest'
import {
  applicationOf,
  conversationOf,
  groupInfoOf,
  toAppId,
  toSdkId,
  lostGroupOf,
  messageOf,
} from './chatTencentRecords'

const received = (type: string, payload: object, more: object = {}) =>
  ({
    ID: '144115-1700000000-9',
    conversationID: 'C2Cn1',
    type,
    payload,
    from: 'n1',
    flow: 'in',
    time: 1700000000,
    status: 'success',
    nick: '林小满',
    avatar: '',
    cloudCustomData: '',
    isPeerRead: false,
    isRevoked: false,
    ...more,
  }) as unknown as Message

test.each<[string, object, object]>([
  ['TIMTextElem', { text: '你好' }, { kind: 'text', text: '你好' }],
  [
    'TIMImageElem',
    {
      imageInfoArray: [
        { imageUrl: 'https://a/1.jpg', width: 900, height: 1200 },
        { imageUrl: 'https://a/1-small.jpg', width: 198, height: 264 },
      ],
    },
    { kind: 'picture', address: 'https://a/1.jpg', width: 900, height: 1200 },
  ],
  [
    'TIMSoundElem',
    { remoteAudioUrl: 'https://a/1.m4a', url: 'blob:1', second: 7 },
    { kind: 'voice', address: 'https://a/1.m4a', seconds: 7 },
  ],
  [
    'TIMVideoFileElem',
    {
      remoteVideoUrl: 'https://a/1.mp4',
      snapshotUrl: 'https://a/1.jpg',
      snapshotWidth: 720,
      snapshotHeight: 1280,
      videoSecond: 12,
    },
    {
      kind: 'video',
      address: 'https://a/1.mp4',
      cover: 'https://a/1.jpg',
      width: 720,
      height: 1280,
      seconds: 12,
    },
  ],
  [
    'TIMFileElem',
    { fileUrl: 'https://a/1.pdf', fileName: '通知.pdf', fileSize: 2048 },
    { kind: 'file', address: 'https://a/1.pdf', fileName: '通知.pdf', size: 2048 },
  ],
  ['TIMFaceElem', { index: 1, data: 'bouquet' }, { kind: 'sticker', set: 1, name: 'bouquet' }],
  [
    'TIMCustomElem',
    { data: 'group_create', extension: '' },
    { kind: 'custom', data: 'group_create', extension: '' },
  ],
  [
    'TIMGroupTipElem',
    {
      operationType: 3,
      operatorID: 'n2',
      operatorInfo: { userID: 'n2', nick: '老周' },
      userIDList: ['n5'],
      memberList: [{ userID: 'n5', nick: 'Momo' }],
    },
    { kind: 'tip', event: 'removed', operator: '老周', members: ['Momo'] },
  ],
  [
    'TIMGroupTipElem',
    { operationType: 2, operatorID: 'n5', userIDList: ['n5'] },
    { event: 'left', members: ['n5'] },
  ],
  ['TIMSomethingNew', {}, { kind: 'unknown' }],
])('reads the content of a %s', (type, payload, content) => {
  expect(messageOf(received(type, payload)).content).toMatchObject(content)
})

test('uses the id set by the sender, unless it has another user’s prefix', () => {
  const withId = (id: string) =>
    messageOf(received('TIMTextElem', { text: '' }, { cloudCustomData: JSON.stringify({ id }) })).id
  expect(withId('n1-1-a')).toBe('n1-1-a')
  expect(withId('n2-1-a')).toBe('144115-1700000000-9')
  expect(messageOf(received('TIMTextElem', { text: '' }, { cloudCustomData: '{' })).id).toBe(
    '144115-1700000000-9',
  )
})

test('converts conversation ids in both directions', () => {
  for (const id of ['c2c_GROUPIE', 'group_c2c_1']) expect(toAppId(toSdkId(id))).toBe(id)
})

test('converts a conversation with its last message', () => {
  const found = {
    conversationID: 'GROUPg-1',
    type: 'GROUP',
    unreadCount: 3,
    messageRemindType: 'AcceptNotNotify',
    groupProfile: { groupID: 'g-1', name: '早餐群', avatar: 'https://a/g.jpg' },
    remark: '',
    lastMessage: {
      lastTime: 1700000000,
      lastSequence: 9,
      fromAccount: 'me',
      type: 'TIMTextElem',
      payload: { text: '好' },
    },
  } as unknown as Conversation
  expect(conversationOf(found, 'me')).toMatchObject({
    conversationID: 'group_g-1',
    groupID: 'g-1',
    userID: '',
    showName: '早餐群',
    unreadCount: 3,
    recvOpt: 2,
    lastMessage: { isSelf: true, timestamp: 1700000000, content: { kind: 'text', text: '好' } },
  })
  expect(conversationOf({ ...found, lastMessage: null }, 'me').lastMessage).toBeNull()
  const refusing = { ...found, messageRemindType: 'Discard' } as unknown as Conversation
  expect(conversationOf(refusing, 'me').recvOpt).toBe(1)
})

test('takes an applicant’s picture from the profile, if there is one', () => {
  const profiles = [{ userID: 'n1' }, { userID: 'n2', avatar: 'https://a/2.jpg' }]
  const pictures = ['n1', 'n2', 'n3'].map(
    (applicant) => applicationOf({ groupID: 'g', applicant }, profiles).fromUserFaceUrl,
  )
  expect(pictures).toEqual(['', 'https://a/2.jpg', ''])
})

test('converts the join option and custom fields of a group', () => {
  const group = {
    groupID: 'g',
    joinOption: 'NeedPermission',
    groupCustomField: [{ key: 'isPublic', value: '1' }],
  }
  expect(groupInfoOf(group as unknown as Group)).toMatchObject({
    joinOption: 1,
    customInfo: { isPublic: '1' },
  })
})

test('reads a lost group from a notice, unless the user has left it', () => {
  const notice = (operationType: number, operatorID = 'n1') =>
    lostGroupOf(
      received('TIMGroupSystemNoticeElem', { operationType, operatorID, groupProfile: { groupID: 'g' } }),
      'me',
    )
  expect([notice(4), notice(5), notice(1), notice(5, 'me')]).toEqual([
    { groupID: 'g', isDismissed: false },
    { groupID: 'g', isDismissed: true },
    null,
    null,
  ])
})
