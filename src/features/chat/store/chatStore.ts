import { shallowReactive } from 'vue'
import { reportError } from '@/framework/reportError'
import { chat, onChat } from '@/platform/chat'
import type { ChatConversation, ChatMessage } from '@/platform/chatRecords'
import { addSessionListener } from '@/session/sessionListeners'
import { userSession } from '@/session/session'
import { autoLoginChat } from '../chatSession'
import { Thread } from './Thread'
import { conversationsWithUnsent, storeUnsent } from './unsent'

export const chatStore = shallowReactive({
  /** Newest first. Null until they are loaded. */
  conversations: null as ChatConversation[] | null,
})
/** Replaced on sign-out, which identifies late responses. */
let threads = new Map<string, Thread>()

export function threadOf(id: string) {
  if (!threads.has(id)) threads.set(id, new Thread(id))
  return threads.get(id)!
}

export const knownConversation = (id: string) =>
  chatStore.conversations?.find(({ conversationID }) => conversationID === id)

let areConversationsRequested = false

export async function loadConversations() {
  const session = threads
  areConversationsRequested = true
  await autoLoginChat()
  const { code, desc, data } = await chat.getConversationList()
  if (code !== 0 || !data || session !== threads) throw new Error(desc)
  return (chatStore.conversations = data)
}

export async function deleteConversation(id: string) {
  const { code } = await chat.deleteConversation(id)
  if (code === 0) forgetConversation(id)
  return code === 0
}

export function forgetConversation(id: string) {
  threads.get(id)?.forget()
  threads.delete(id)
  storeUnsent(id, '', [])
}

onChat('conversations', (conversations) => {
  if (userSession.isLoggedIn) chatStore.conversations = conversations
})

const eachThread = (messages: ChatMessage[], update: (thread: Thread, messages: ChatMessage[]) => void) =>
  threads.forEach((thread, id) => {
    const own = messages.filter(({ conversationID }) => conversationID === id)
    if (own.length) update(thread, own)
  })
onChat('messages', (messages) => eachThread(messages, (thread, own) => thread.receive(own)))
onChat('changedMessages', (messages) => eachThread(messages, (thread, own) => thread.receiveChanges(own)))

// Events can be missed while the connection is lost.
onChat('connected', () => {
  if (areConversationsRequested || chatStore.conversations) loadConversations().catch(reportError)
  conversationsWithUnsent().forEach(threadOf)
  threads.forEach((thread) => thread.onConnected().catch(reportError))
})

addSessionListener({
  onSignOut() {
    chatStore.conversations = null
    areConversationsRequested = false
    threads.forEach((thread) => thread.forget())
    threads = new Map()
  },
})
