import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { decodeJson } from '@/data/decodeJson'
import { isJsonMap } from '@/data/json'
import { debugPrint } from '@/data/log'
import { lenient, record, text, whole, type RecordOf } from '@/data/records'
import { chat } from '@/platform/chat'
import { autoLoginChat } from '@/features/chat/chatSession'
import { openConversation } from '@/features/chat/routes'

const PushPayload = record({
  /** 2 opens a conversation, any other value a link. */
  type: lenient(whole),
  bizId: lenient(text),
  schema: lenient(text),
})
type PushPayload = RecordOf<typeof PushPayload>

/** `message` is the push service's JSON, which contains ours. */
export function openNotificationMessage(message: string) {
  try {
    const envelope = decodeJson(message)
    const custom = isJsonMap(envelope) && isJsonMap(envelope.body) ? envelope.body.custom : null
    if (custom) openNotification(PushPayload.fromJson(decodeJson(custom as string))).catch(reportError)
  } catch (error) {
    debugPrint(`umeng open Message Error:${error}`)
  }
}

async function openNotification({ type, bizId, schema }: PushPayload) {
  if (type !== 2) await openAppLink(schema)
  else if (bizId) await openKnownConversation(bizId)
}

/** Signs in to the chat first, because the notification may have started the app. */
async function openKnownConversation(id: string) {
  await autoLoginChat()
  const { code } = await chat.getConversation(id)
  if (code === 0) void openConversation(id)
}
