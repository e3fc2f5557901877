import { emitChat, type ChatClient, type ChatEvents } from './chat'
import type { ChatResult, ChatContent, ChatMessage } from './chatRecords'
import { files } from './files'
import { network, type Socket } from './network'
import { standIn } from './standIn'
import { upload } from './upload'

const reconnectionTime = 1000
const offline: ChatResult<never> = { code: 2801, desc: '网络异常，请检查网络' }

let server = ''
let user = ''
let signature = ''
let socket: Socket | undefined
let isReachable = true
/** Ids of messages sent from this window. The server reports new messages to all windows of the user. */
const sentFromHere = new Set<string>()

/** `phone.chat.connected = false` disconnects only the chat. */
const { respond, on } = standIn('chat', {
  get connected() {
    return isReachable
  },
  set connected(is: boolean) {
    isReachable = is
    disconnect()
    if (is) connect()
    else emitChat('connectionFailed')
  },
})
on('kickedOffline', () => {
  signOut()
  emitChat('kickedOffline')
})
on('signatureExpired', () => emitChat('signatureExpired'))

/** Uses its own socket, because the app's other one belongs to the feature that opened it last. */
function connect() {
  disconnect()
  if (!user || !isReachable) return
  emitChat('connecting')
  const opened = network.openSocket(`${server}/socket/chat`, { uToken: signature })
  socket = opened
  opened.onOpen(() => socket === opened && emitChat('connected'))
  opened.onMessage((text) => socket === opened && handle(JSON.parse(text)))
  // An end event follows.
  opened.onError(() => {})
  opened.onEnd(() => {
    if (socket !== opened) return
    emitChat('connectionFailed')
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

function handle({ target, data }: { target: keyof ChatEvents; data: never }) {
  if (target !== 'messages') return emitChat(target, data)
  const unknown = (data as ChatMessage[]).filter(({ id }) => !sentFromHere.has(id))
  if (unknown.length) emitChat('messages', unknown)
}

/** An incomplete response counts as a network error. */
const ask = <T>(
  operation: string,
  input: object = {},
  isComplete: (data: T) => unknown = () => true,
): Promise<ChatResult<T>> =>
  respond(operation, async () => {
    if (!isReachable) return offline
    try {
      const body = JSON.stringify(input)
      const headers = { uToken: signature }
      const response = await fetch(`${server}/chat/${operation}`, { method: 'POST', headers, body })
      const { code, message, data } = await response.json()
      if (code !== 200) return { code, desc: message }
      return isComplete(data) ? { code: 0, desc: '', data } : offline
    } catch {
      return offline
    }
  })

async function withUploadedFiles(
  content: ChatContent,
  onProgress?: (fraction: number) => void,
): Promise<ChatContent> {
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

/** Connects to the stand-in back end, through which two windows can chat with each other. */
export const localChat: ChatClient = {
  async setUp(_appId, address) {
    server = address
    return respond('setUp', true)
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
    return respond('logout', { code: 0, desc: '' })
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
      return await ask('send', {
        id,
        conversationID,
        content: await withUploadedFiles(message.content, onProgress),
      })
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
