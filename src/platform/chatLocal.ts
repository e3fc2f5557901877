import { tellOfChat, type ChatClient, type ChatEvents } from './chat'
import type { ChatAnswer, ChatContent, ChatMessage } from './chatRecords'
import { files } from './files'
import { network, type Socket } from './network'
import { standIn } from './standIn'
import { upload } from './upload'

const reconnectionTime = 1000
const offline: ChatAnswer<never> = { code: 2801, desc: '网络异常，请检查网络' }

let server = ''
let user = ''
let signature = ''
let socket: Socket | undefined
let isReachable = true
/** By their ids: every window of the user hears of a message, but this one knows it already. */
const sentFromHere = new Set<string>()

/** `phone.chat.connected = false` takes the network from the chat alone. */
const { answer, on } = standIn('chat', {
  get connected() {
    return isReachable
  },
  set connected(is: boolean) {
    isReachable = is
    if (is) connect()
    else disconnect()
  },
})
on('kickedOffline', () => {
  signOut()
  tellOfChat('kickedOffline')
})
on('signatureExpired', () => tellOfChat('signatureExpired'))

/** A connection of its own: the app's other one serves whichever feature has opened it last. */
function connect() {
  disconnect()
  if (!user || !isReachable) return
  tellOfChat('connecting')
  const opened = network.openSocket(`${server}/socket/chat`, { uToken: signature })
  socket = opened
  opened.onOpen(() => socket === opened && tellOfChat('connected'))
  opened.onMessage((text) => socket === opened && hear(JSON.parse(text)))
  // The end follows by itself.
  opened.onError(() => {})
  opened.onEnd(() => {
    if (socket !== opened) return
    tellOfChat('connectionFailed')
    setTimeout(() => socket === opened && connect(), reconnectionTime)
  })
}

function disconnect() {
  const closed = socket
  socket = undefined
  closed?.close()
}

function signOut() {
  user = signature = ''
  sentFromHere.clear()
  disconnect()
}

function hear({ target, data }: { target: keyof ChatEvents; data: never }) {
  if (target !== 'messages') return tellOfChat(target, data)
  const unknown = (data as ChatMessage[]).filter(({ id }) => !sentFromHere.has(id))
  if (unknown.length) tellOfChat('messages', unknown)
}

/** The back end has a path for each operation. An answer that isn't whole is as good as none. */
const ask = <T>(
  operation: string,
  input: object = {},
  isWhole: (data: T) => unknown = () => true,
): Promise<ChatAnswer<T>> =>
  answer(operation, async () => {
    if (!isReachable) return offline
    try {
      const body = JSON.stringify(input)
      const headers = { uToken: signature }
      const response = await fetch(`${server}/chat/${operation}`, { method: 'POST', headers, body })
      const { code, message, data } = await response.json()
      if (code !== 200) return { code, desc: message }
      return isWhole(data) ? { code: 0, desc: '', data } : offline
    } catch {
      return offline
    }
  })

/** Files go to the storage first, and the message then holds their addresses. */
async function stored(content: ChatContent, onProgress?: (fraction: number) => void): Promise<ChatContent> {
  if (!('address' in content)) return content
  const put = async (path: string, report = onProgress) => {
    const name = path.replace(/^.*\//, '')
    const target = { host: `${server}/qiniu`, token: 'sample:chat:chat', name, onProgress: report }
    return String((await upload.put(files.read(path), target)).imgUrl)
  }
  const sent = { ...content, address: await put(content.address) }
  if (sent.kind === 'video' && sent.cover) sent.cover = await put(sent.cover, undefined)
  return sent
}

/** In development the local back end plays the chat service, so that two windows can chat with each other. */
export const localChat: ChatClient = {
  async setUp(_appId, address) {
    server = address
    return answer('setUp', true)
  },
  async login(userId, userSig) {
    signature = userSig
    const result = await ask('login')
    if (result.code === 0) {
      user = userId
      connect()
    }
    return result
  },
  async logout() {
    signOut()
    return answer('logout', { code: 0, desc: '' })
  },
  getLoggedInUser: async () => user,

  getConversationList: () => ask('getConversationList', {}, Array.isArray),
  getConversation: (id) => ask('getConversation', { conversationID: id }, (found) => found.conversationID),
  deleteConversation: (conversationID) => ask('deleteConversation', { conversationID }),
  getHistory: (conversationID, before) =>
    ask('getHistory', { conversationID, before }, ({ messages }) => Array.isArray(messages)),
  markRead: (conversationID) => ask('markRead', { conversationID }),

  async send(message, onProgress) {
    if (!isReachable) return offline
    sentFromHere.add(message.id)
    try {
      const { id, conversationID } = message
      return await ask('send', { id, conversationID, content: await stored(message.content, onProgress) })
    } catch {
      return offline
    }
  },
  recallMessage: ({ id, conversationID }) => ask('recallMessage', { id, conversationID }),
  deleteMessage: ({ id, conversationID }) => ask('deleteMessage', { id, conversationID }),

  getGroupInfo: (groupID) => ask('getGroupInfo', { groupID }, (group) => group.groupID),
  setGroupInfo: (groupID, changes) => ask('setGroupInfo', { groupID, changes }),
  getGroupAttributes: (groupID) => ask('getGroupAttributes', { groupID }, (attributes) => attributes),
  setMemberRole: (groupID, account, isAdmin) => ask('setMemberRole', { groupID, account, isAdmin }),
  removeMembers: (groupID, accounts) => ask('removeMembers', { groupID, accounts }),
  getGroupApplications: () => ask('getGroupApplications', {}, Array.isArray),
  acceptApplication: ({ native }) => ask('handleApplication', { native, accepts: true }),
  refuseApplication: ({ native }) => ask('handleApplication', { native, accepts: false }),
  joinGroup: (groupID) => ask('joinGroup', { groupID }),
  quitGroup: (groupID) => ask('quitGroup', { groupID }),
  dismissGroup: (groupID) => ask('dismissGroup', { groupID }),
  setGroupReceiveOption: (groupID, option) => ask('setReceiveOption', { ids: [`group_${groupID}`], option }),
  setUserReceiveOption: (accounts, option) =>
    ask('setReceiveOption', { ids: accounts.map((account) => `c2c_${account}`), option }),
}
