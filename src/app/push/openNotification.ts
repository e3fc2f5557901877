import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { decodeJson } from '@/data/decodeJson'
import { isJsonMap } from '@/data/json'
import { debugPrint } from '@/data/log'
import { lenient, record, text, whole, type RecordOf } from '@/data/records'
import { chat } from '@/platform/chat'
import { autoLoginChat } from '@/features/chat/chatSession'
import { openConversation } from '@/features/chat/routes'

/** What a notification leads to. */
const PushPayload = record({
  /** 2: a conversation; anything else: a link. */
  type: lenient(whole),
  bizId: lenient(text),
  schema: lenient(text),
})
type PushPayload = RecordOf<typeof PushPayload>

/** Opens what a tapped notification is about. Its text is the push service's, with ours inside. */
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

/** When the notification has started the app, chat signs in first. */
async function openKnownConversation(id: string) {
  await autoLoginChat()
  const { code } = await chat.getConversation(id)
  if (code === 0) void openConversation(id)
}
