import { peopleOf } from '../account/people.ts'
import { Refusal } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { groupsOf } from './groups.ts'
import { sampleTalks } from './sampleTalks.ts'

export interface Message {
  /** Made by its sender. */
  id: string
  /** In seconds. */
  timestamp: number
  /** An account; "" for what the group itself tells. */
  sender: string
  content: { kind: string }
  isRecalled?: boolean
  /** Who doesn't want to see it any more. */
  deletedBy?: string[]
}

/** What has been said, the oldest first: under a group's id, or under the two accounts of a private talk. */
const talksOf = inWorld(() => new Map<string, Message[]>(sampleTalks()))

/** How a user stands to a conversation, by its id. */
interface Place {
  /** How many messages the user has seen, and how many went with the conversation when it was deleted. */
  seen: number
  gone: number
  /** 2: without a notification. */
  recvOpt: number
}
const placesOf = eachInWorld(() => new Map<string, Place>())

const pair = (one: string, other: string) => [one, other].sort().join(' ')
const keyOf = (userId: string, id: string) =>
  id.startsWith('group_') ? id.slice('group_'.length) : pair(userId, id.slice('c2c_'.length))

export function talkOf(world: World, userId: string, id: string) {
  const key = keyOf(userId, id)
  const talks = talksOf(world)
  if (!talks.has(key)) talks.set(key, [])
  return talks.get(key)!
}

export function placeOf(world: World, userId: string, id: string): Place {
  const places = placesOf(world, userId)
  if (!places.has(id)) {
    // Of the sample talks everything but the end has been seen.
    const seen = Math.max(0, talkOf(world, userId, id).length - 2)
    places.set(id, { seen, gone: 0, recvOpt: 0 })
  }
  return places.get(id)!
}

/** Who hears of what happens in a conversation. */
function membersOf(world: World, userId: string, id: string) {
  const group = groupsOf(world).get(id.replace('group_', ''))
  return group ? group.members.map(({ account }) => account) : [userId, id.replace('c2c_', '')]
}

/** The same conversation as another of its members knows it. */
const idFor = (member: string, userId: string, id: string) =>
  id.startsWith('group_') || member === userId ? id : `c2c_${userId}`

/** A message as one of the conversation's members sees it. */
function messageFor(world: World, userId: string, id: string, message: Message, place: number) {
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
    isRead: id.startsWith('c2c_') && placeOf(world, other, `c2c_${userId}`).seen > place,
    isRecalled,
  }
}

const isVisibleTo = (userId: string) => (message: Message) => !message.deletedBy?.includes(userId)

export function conversationFor(world: World, userId: string, id: string) {
  const talk = talkOf(world, userId, id)
  const { seen, gone, recvOpt } = placeOf(world, userId, id)
  const last = talk.findLastIndex((message, place) => place >= gone && isVisibleTo(userId)(message))
  const unread = talk
    .slice(seen)
    .filter(({ sender, isRecalled }) => sender && sender !== userId && !isRecalled)
  const group = groupsOf(world).get(id.replace('group_', ''))
  const person = peopleOf(world).get(id.replace('c2c_', ''))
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

/** Those with something to show, the newest first. */
export function conversationsFor(world: World, userId: string) {
  const groups = [...groupsOf(world).values()].filter(({ members }) =>
    members.some(({ account }) => account === userId),
  )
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

/** After any change a window gets all conversations of its user. */
export const tellConversations = (world: World, userIds: string[]) =>
  userIds.forEach((userId) =>
    world.sockets.push(windowsOf(userId), {
      module: 'CHAT',
      target: 'conversations',
      data: conversationsFor(world, userId),
    }),
  )

/** Sends messages of a conversation to the windows of all its members. */
function tell(world: World, target: string, userId: string, id: string, messages: Message[]) {
  const talk = talkOf(world, userId, id)
  const members = membersOf(world, userId, id)
  for (const member of members) {
    const own = idFor(member, userId, id)
    const data = messages.map((message) => messageFor(world, member, own, message, talk.indexOf(message)))
    world.sockets.push(windowsOf(member), { module: 'CHAT', target, data })
  }
  tellConversations(world, members)
}

/** Keeps a message once, however often it is sent. */
export function say(world: World, userId: string, id: string, message: Omit<Message, 'timestamp'>) {
  const talk = talkOf(world, userId, id)
  let kept = talk.findLast((known) => known.id === message.id)
  if (!kept) {
    kept = { ...message, timestamp: Date.now() / 1000 }
    const place = placeOf(world, userId, id)
    for (const member of membersOf(world, userId, id)) placeOf(world, member, idFor(member, userId, id))
    talk.push(kept)
    if (message.sender === userId) place.seen = talk.length
    tell(world, 'messages', userId, id, [kept])
  }
  return messageFor(world, userId, id, kept, talk.indexOf(kept))
}

const pageSize = 15

/** Some messages before a place in the talk, or the last ones. */
export function historyFor(world: World, userId: string, id: string, before?: string) {
  const talk = talkOf(world, userId, id)
  const { gone } = placeOf(world, userId, id)
  const end = before === undefined ? talk.length : Number(before)
  const start = Math.max(gone, end - pageSize)
  const messages = talk
    .slice(start, end)
    .map((message, index) => ({ message, place: start + index }))
    .filter(({ message }) => isVisibleTo(userId)(message))
    .map(({ message, place }) => messageFor(world, userId, id, message, place))
  return { messages, before: start > gone ? String(start) : null }
}

/** The other side of a private talk sees that its messages were read. */
export function markRead(world: World, userId: string, id: string) {
  const talk = talkOf(world, userId, id)
  const place = placeOf(world, userId, id)
  const read = talk.slice(place.seen).filter(({ sender }) => sender && sender !== userId)
  place.seen = talk.length
  if (!read.length) return
  if (id.startsWith('c2c_')) tell(world, 'changedMessages', userId, id, read)
  else tellConversations(world, [userId])
}

const longestRecall = 120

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
  message.isRecalled = true
  tell(world, 'changedMessages', userId, id, [message])
}

export function hide(world: World, userId: string, id: string, messageId: string) {
  const message = ownMessage(world, userId, id, messageId)
  message.deletedBy = [...(message.deletedBy ?? []), userId]
  tellConversations(world, [userId])
}

export function deleteConversation(world: World, userId: string, id: string) {
  const place = placeOf(world, userId, id)
  place.seen = place.gone = talkOf(world, userId, id).length
  tellConversations(world, [userId])
}
