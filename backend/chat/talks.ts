/*
 * Keeps the messages of each world and what each user has read, deleted or muted. Both sides of a
 * private chat share one array of messages, while each user has a state of their own per
 * conversation. Read and deleted messages are stored as counts from the start of that array, so
 * messages are only appended: recalling or hiding one sets a field and leaves it in place. Changes
 * are pushed to the sockets of the users concerned, each message being rewritten from that
 * member's point of view.
 */
import { peopleOf } from '../account/people.ts'
import { Refusal } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { groupsOf } from './groups.ts'
import { sampleTalks } from './sampleTalks.ts'

export interface Message {
  /** Created by the sender's client. */
  id: string
  /** In seconds. */
  timestamp: number
  /** A user id, or "" for notices of the group. */
  sender: string
  /**
   * Only `kind` is known here; the other fields of the content pass through to the clients
   * unchanged.
   */
  content: { kind: string }
  isRecalled?: boolean
  deletedBy?: string[]
}

/** Messages, oldest first, keyed by group id or by the two user ids of a private chat. */
const talksOf = inWorld(() => new Map<string, Message[]>(sampleTalks()))

/**
 * Both counts also work as indexes: the message at index i is read if i < seen and deleted if i <
 * gone. The code here keeps gone <= seen <= length of the talk.
 */
interface ConversationState {
  /** Number of messages that the user has read. */
  seen: number
  /** Number of messages that the user has deleted with the conversation. */
  gone: number
  /** 2: no notifications. */
  recvOpt: number
}
/**
 * The inner key is the conversation id as this user sees it, so the two sides of a private chat
 * have separate states under different ids.
 */
const statesOf = eachInWorld(() => new Map<string, ConversationState>())

/**
 * Sorting gives both users the same key: n1 and 13800000000 lead to '13800000000 n1' from either
 * side.
 */
const pair = (one: string, other: string) => [one, other].sort().join(' ')
/**
 * 'group_g-course' becomes 'g-course'. For the user n1, 'c2c_13800000000' becomes '13800000000
 * n1'. An id without the group prefix is taken as a private one.
 */
const keyOf = (userId: string, id: string) =>
  id.startsWith('group_') ? id.slice('group_'.length) : pair(userId, id.slice('c2c_'.length))

/**
 * Returns the stored array itself, which addMessage appends to. The first access to an unknown
 * conversation stores an empty talk; conversationsFor leaves such talks out, as they have no last
 * message.
 */
function talkOf(world: World, userId: string, id: string) {
  const key = keyOf(userId, id)
  const talks = talksOf(world)
  if (!talks.has(key)) talks.set(key, [])
  return talks.get(key)!
}

/**
 * The first call for a conversation fixes the starting value of `seen` from the current length, so
 * it has to happen before a new message is appended.
 */
export function stateOf(world: World, userId: string, id: string): ConversationState {
  const states = statesOf(world, userId)
  if (!states.has(id)) {
    // Only the last two messages of the sample chats are unread.
    const seen = Math.max(0, talkOf(world, userId, id).length - 2)
    states.set(id, { seen, gone: 0, recvOpt: 0 })
  }
  return states.get(id)!
}

/**
 * A private chat has exactly the caller and the user named in the id.
 */
function membersOf(world: World, userId: string, id: string) {
  const group = groupsOf(world).get(id.replace('group_', ''))
  return group ? group.members.map(({ account }) => account) : [userId, id.replace('c2c_', '')]
}

/** The id of the same conversation for another member. */
const idFor = (member: string, userId: string, id: string) =>
  id.startsWith('group_') || member === userId ? id : `c2c_${userId}`

/**
 * `index` must be the message's position in the whole talk, not in a page. In a private chat
 * isRead compares it with the other user's count: if that is 3, indexes 0 to 2 are read. Messages
 * of groups always have isRead false. `deletedBy` is dropped, so clients do not learn who has
 * hidden a message.
 */
function messageFor(world: World, userId: string, id: string, message: Message, index: number) {
  const { sender, isRecalled = false, deletedBy: _, ...rest } = message
  const person = peopleOf(world).get(sender)
  const other = id.replace('c2c_', '')
  return {
    ...rest,
    conversationID: id,
    isSelf: sender === userId,
    sender,
    nickName: person?.nickName ?? '',
    faceUrl: person?.avatarUrl ?? '',
    status: 'sent',
    isRead: id.startsWith('c2c_') && stateOf(world, other, `c2c_${userId}`).seen > index,
    isRecalled,
  }
}

const isVisibleTo = (userId: string) => (message: Message) => !message.deletedBy?.includes(userId)

export function conversationFor(world: World, userId: string, id: string) {
  const talk = talkOf(world, userId, id)
  const { seen, gone, recvOpt } = stateOf(world, userId, id)
  // The index is tested as well, because messages before `gone` stay in the shared array for the
  // other members.
  const last = talk.findLastIndex((message, index) => index >= gone && isVisibleTo(userId)(message))
  // Notices of the group have an empty sender and do not count as unread, nor do the user's own or
  // recalled messages.
  const unread = talk
    .slice(seen)
    .filter(({ sender, isRecalled }) => sender && sender !== userId && !isRecalled)
  const group = groupsOf(world).get(id.replace('group_', ''))
  const person = peopleOf(world).get(id.replace('c2c_', ''))
  // From here on, a missing group means that the person exists, which the person! expressions
  // below depend on.
  if (!group && !person) throw new Refusal(10015, '会话不存在')
  return {
    conversationID: id,
    userID: person?.userId ?? '',
    groupID: group?.groupId ?? '',
    showName: group?.name ?? person!.nickName,
    faceUrl: (group ? group.faceUrl : person!.avatarUrl) ?? '',
    unreadCount: unread.length,
    recvOpt,
    lastMessage: last < 0 ? null : messageFor(world, userId, id, talk[last], last),
  }
}

export function conversationsFor(world: World, userId: string) {
  const groups = [...groupsOf(world).values()].filter(({ members }) =>
    members.some(({ account }) => account === userId),
  )
  // Private keys split into two ids, while the group keys have no space and drop out. People who
  // are not known are dropped too, because conversationFor would throw and the whole list would
  // fail.
  const others = [...talksOf(world).keys()]
    .map((key) => key.split(' '))
    .filter((accounts) => accounts.length === 2 && accounts.includes(userId))
    .map(([one, other]) => (one === userId ? other : one))
    .filter((other) => peopleOf(world).has(other))
  return [...groups.map(({ groupId }) => `group_${groupId}`), ...others.map((other) => `c2c_${other}`)]
    .map((id) => conversationFor(world, userId, id))
    .filter(({ lastMessage }) => lastMessage)
    .sort((one, other) => other.lastMessage!.timestamp - one.lastMessage!.timestamp)
}

export const windowsOf = (userId: string) => ({ path: '/socket/chat', userId })

/**
 * The list is built anew for each user, because unread counts, names and ids differ between
 * members.
 */
export const pushConversations = (world: World, userIds: string[]) =>
  userIds.forEach((userId) =>
    world.sockets.push(windowsOf(userId), {
      module: 'CHAT',
      target: 'conversations',
      data: conversationsFor(world, userId),
    }),
  )

/**
 * `messages` must be the stored objects and not copies: indexOf compares by identity, and a copy
 * would give -1, which messageFor would take as already read.
 */
function pushMessages(world: World, target: string, userId: string, id: string, messages: Message[]) {
  const talk = talkOf(world, userId, id)
  const members = membersOf(world, userId, id)
  for (const member of members) {
    const own = idFor(member, userId, id)
    const data = messages.map((message) => messageFor(world, member, own, message, talk.indexOf(message)))
    world.sockets.push(windowsOf(member), { module: 'CHAT', target, data })
  }
  pushConversations(world, members)
}

/** Adds a message, unless an earlier attempt has added it. */
export function addMessage(world: World, userId: string, id: string, message: Omit<Message, 'timestamp'>) {
  const talk = talkOf(world, userId, id)
  // Clients may send the same id again after a failed attempt. The search starts at the newest
  // message, where a repeat is most likely to be.
  let kept = talk.findLast((known) => known.id === message.id)
  if (!kept) {
    kept = { ...message, timestamp: Date.now() / 1000 }
    const state = stateOf(world, userId, id)
    // Creates missing states while the talk still has its old length. In a talk of four, `seen`
    // starts at 2; created after the push it would start at 3 and the member would have one unread
    // message too few.
    for (const member of membersOf(world, userId, id)) stateOf(world, member, idFor(member, userId, id))
    talk.push(kept)
    // Whoever writes has read everything up to their own message. A notice has another sender and
    // leaves the count alone.
    if (message.sender === userId) state.seen = talk.length
    pushMessages(world, 'messages', userId, id, [kept])
  }
  // A repeated attempt gets the stored message with its first timestamp, and nothing is pushed
  // again.
  return messageFor(world, userId, id, kept, talk.indexOf(kept))
}

const pageSize = 15

/**
 * The cursor is the index at which the previous page began. With 10,000 messages and none deleted,
 * the first page holds 9985 to 9999 and returns '9985', and the next holds 9970 to 9984. New
 * messages go to the end, so a cursor stays correct. Hidden messages are filtered after slicing,
 * so a page may be shorter than 15 or even empty while older ones remain; only null marks the end.
 */
export function historyFor(world: World, userId: string, id: string, before?: string) {
  const talk = talkOf(world, userId, id)
  const { gone } = stateOf(world, userId, id)
  const end = before === undefined ? talk.length : Number(before)
  const start = Math.max(gone, end - pageSize)
  const messages = talk
    .slice(start, end)
    .map((message, index) => ({ message, index: start + index }))
    .filter(({ message }) => isVisibleTo(userId)(message))
    .map(({ message, index }) => messageFor(world, userId, id, message, index))
  return { messages, before: start > gone ? String(start) : null }
}

export function markRead(world: World, userId: string, id: string) {
  const talk = talkOf(world, userId, id)
  const state = stateOf(world, userId, id)
  // Has to be collected before `seen` moves to the end, or the slice would be empty.
  const read = talk.slice(state.seen).filter(({ sender }) => sender && sender !== userId)
  state.seen = talk.length
  if (!read.length) return
  // In a private chat the sender must learn that the messages were read. Groups show no read
  // marks, so only the reader's own list changes.
  if (id.startsWith('c2c_')) pushMessages(world, 'changedMessages', userId, id, read)
  else pushConversations(world, [userId])
}

/**
 * In seconds, like the timestamps. A message of exactly this age can still be recalled.
 */
const longestRecall = 120

/**
 * Does not check the sender: recall does so itself, while hide accepts messages from anyone in the
 * talk.
 */
function ownMessage(world: World, userId: string, id: string, messageId: string) {
  const message = talkOf(world, userId, id).findLast((message) => message.id === messageId)
  if (!message) throw new Refusal(20026, '消息不存在')
  return message
}

export function recall(world: World, userId: string, id: string, messageId: string) {
  const message = ownMessage(world, userId, id, messageId)
  if (message.sender !== userId) throw new Refusal(20022, '只能撤回自己的消息')
  if (Date.now() / 1000 - message.timestamp > longestRecall)
    throw new Refusal(20016, '超过2分钟的消息不能撤回')
  // The message keeps its place, so the counts in all states still point to the right messages.
  message.isRecalled = true
  pushMessages(world, 'changedMessages', userId, id, [message])
}

export function hide(world: World, userId: string, id: string, messageId: string) {
  const message = ownMessage(world, userId, id, messageId)
  // Other members still see the message, so only this user's list is pushed.
  message.deletedBy = [...(message.deletedBy ?? []), userId]
  pushConversations(world, [userId])
}

export function deleteConversation(world: World, userId: string, id: string) {
  const state = stateOf(world, userId, id)
  // Moves only this user's start of the talk. The conversation leaves the list until a later
  // message arrives at an index of at least `gone`, and then shows only what came after.
  state.seen = state.gone = talkOf(world, userId, id).length
  pushConversations(world, [userId])
}
