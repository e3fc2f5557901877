import TencentCloudChat from '@tencentcloud/chat'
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

/** As far as the SDK has noticed. */
export let isConnected = false

export function reportConnection(sdk: Sdk) {
  let retrying: ReturnType<typeof setInterval> | undefined
  /** After a reconnection, until the SDK has the new list of conversations. */
  let isCatchingUp = false

  /** After a failed attempt to connect, the SDK tries again only with its next request, so this sends a small one. */
  function retry() {
    if (sdk.getLoginUser()) sdk.getGroupApplicationList().catch(() => {})
    else clearInterval(retrying)
  }

  function report(event: ConnectionEvent) {
    isConnected = event === 'connected'
    clearInterval(retrying)
    if (event === 'connectionFailed') retrying = setInterval(retry, retryInterval)
    emitChat(event)
  }

  sdk.on(EVENT.NET_STATE_CHANGE, ({ data }: { data: { state: string } }) => {
    const event = events[data.state]
    isCatchingUp = event === 'connected' && sdk.isReady()
    if (event !== 'connected' || isCatchingUp) report(event)
  })
  // NET_STATE_CHANGE doesn't report the first connection.
  sdk.on(EVENT.SDK_READY, () => report('connected'))
  // Before this, the SDK loads the messages of a group only up to the last one that it knew.
  sdk.on(EVENT.CONVERSATION_LIST_UPDATED, () => {
    if (isCatchingUp) report('connected')
    isCatchingUp = false
  })
}
