import { shallowReactive } from 'vue'
import { reportError } from '@/framework/reportError'
import { chat, onChat } from '@/platform/chat'
import type { ChatConversation, ChatMessage } from '@/platform/chatRecords'
import { addSessionListener } from '@/session/sessionListeners'
import { userSession } from '@/session/session'
import { autoLoginChat } from '../chatSession'
import { Thread } from './Thread'
import { conversationsWithUnsent, keepUnsent } from './unsent'

/** What the chat service has told in this session. Pages come and go; nothing of it stays after a sign-out. */
export const chatStore = shallowReactive({
  /** The newest first; null until they are known. */
  conversations: null as ChatConversation[] | null,
})
/** A sign-out puts another map in its place: so late answers are known. */
let threads = new Map<string, Thread>()

export function threadOf(id: string) {
  if (!threads.has(id)) threads.set(id, new Thread(id))
  return threads.get(id)!
}

export const knownConversation = (id: string) =>
  chatStore.conversations?.find(({ conversationID }) => conversationID === id)

/** Whether anybody has asked for the conversations, with whatever success. */
let areWanted = false

export async function loadConversations() {
  const session = threads
  areWanted = true
  await autoLoginChat()
  const { code, desc, data } = await chat.getConversationList()
  if (code !== 0 || !data || session !== threads) throw new Error(desc)
  return (chatStore.conversations = data)
}

/** Its messages go with it, also those that were still to be sent. */
export async function deleteConversation(id: string) {
  const { code } = await chat.deleteConversation(id)
  if (code === 0) forgetConversation(id)
  return code === 0
}

export function forgetConversation(id: string) {
  threads.get(id)?.forget()
  threads.delete(id)
  keepUnsent(id, '', [])
}

onChat('conversations', (conversations) => {
  if (userSession.isLoggedIn) chatStore.conversations = conversations
})

const eachThread = (messages: ChatMessage[], tell: (thread: Thread, messages: ChatMessage[]) => void) =>
  threads.forEach((thread, id) => {
    const own = messages.filter(({ conversationID }) => conversationID === id)
    if (own.length) tell(thread, own)
  })
onChat('messages', (messages) => eachThread(messages, (thread, own) => thread.take(own)))
onChat('changedMessages', (messages) => eachThread(messages, (thread, own) => thread.change(own)))

/** A break of the connection may have swallowed something. */
onChat('connected', () => {
  if (areWanted || chatStore.conversations) loadConversations().catch(reportError)
  conversationsWithUnsent().forEach(threadOf)
  threads.forEach((thread) => thread.comeBack().catch(reportError))
})

addSessionListener({
  onSignOut() {
    chatStore.conversations = null
    areWanted = false
    threads.forEach((thread) => thread.forget())
    threads = new Map()
  },
})
