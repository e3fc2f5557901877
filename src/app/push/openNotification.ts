import { openAppLink } from '@/framework/navigation/openAppLink'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { decodeJson } from '@/data/decodeJson'
import { isJsonMap } from '@/data/json'
import { debugPrint } from '@/data/log'
import { lenient, record, text, whole, type RecordOf } from '@/data/records'
import { chat } from '@/platform/chat'
import { openConversation } from '@/chat/routes'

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
  else if (bizId) await openConversationById(bizId)
}

/** When the notification has started the app, the chat service is still signing in. */
async function openConversationById(id: string) {
  for (let attempt = 0; attempt < 5; attempt++) {
    const { code, data: conversation } = await chat.getConversation(id)
    if (code === 0 && conversation) {
      return void openConversation(conversation)
    }
    await wait(1000)
  }
}
