import TencentCloudChat, { type Conversation } from '@tencentcloud/chat'
import { emitChat } from './chat'

type Sdk = ReturnType<typeof TencentCloudChat.create>
type ConnectionEvent = 'connecting' | 'connected' | 'connectionFailed'
const { EVENT, TYPES } = TencentCloudChat

const events: Record<string, ConnectionEvent> = {
  [TYPES.NET_STATE_CONNECTING]: 'connecting',
  [TYPES.NET_STATE_CONNECTED]: 'connected',
  [TYPES.NET_STATE_DISCONNECTED]: 'connectionFailed',
}

/** In milliseconds. */
const retryInterval = 5000
/** In milliseconds. The SDK needs it to count missed messages once it has the new list of conversations. */
const countingTime = 5000

/** After a reconnection, until the SDK has counted the missed messages. */
export let isCatchingUp = false

export function reportConnection(sdk: Sdk) {
  let retrying: ReturnType<typeof setInterval> | undefined
  let counting: ReturnType<typeof setTimeout> | undefined
  let conversations: Conversation[] = []

  /** After a failed attempt to connect, the SDK tries again only with its next request, so this sends a small one. */
  function retry() {
    if (sdk.getLoginUser()) sdk.getGroupApplicationList().catch(() => {})
    else clearInterval(retrying)
  }

  /** Otherwise the SDK counts only the last of the messages that a private chat misses. */
  function clearMemory() {
    for (const { conversationID } of conversations)
      sdk.callExperimentalAPI('clearLocalMessage', conversationID)
  }

  function report(event: ConnectionEvent) {
    if (event !== 'connected') clearMemory()
    clearInterval(retrying)
    if (event === 'connectionFailed') retrying = setInterval(retry, retryInterval)
    emitChat(event)
  }

  sdk.on(EVENT.NET_STATE_CHANGE, ({ data }: { data: { state: string } }) => {
    const event = events[data.state]
    clearTimeout(counting)
    counting = undefined
    isCatchingUp = event === 'connected' && sdk.isReady()
    if (event !== 'connected' || isCatchingUp) report(event)
  })
  // NET_STATE_CHANGE doesn't report the first connection.
  sdk.on(EVENT.SDK_READY, () => report('connected'))
  // Before this, the SDK doesn't know which messages others have read meanwhile.
  sdk.on(EVENT.CONVERSATION_LIST_UPDATED, ({ data }: { data: Conversation[] }) => {
    conversations = data
    if (!isCatchingUp) return
    counting ??= setTimeout(() => {
      isCatchingUp = false
      report('connected')
    }, countingTime)
  })
}
