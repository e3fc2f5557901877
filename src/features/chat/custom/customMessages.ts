import { decodeJson } from '@/data/decodeJson'
import { isJsonMap, type JsonMap } from '@/data/json'
import { readFrom, record, required, text, type RecordOf, type RecordType } from '@/data/records'
import type { ChatContentOf } from '@/platform/chatRecords'

/** A notice from the server. */
const CustomChatMessage = record({ link: text, businessID: text, text })
type CustomChatMessage = RecordOf<typeof CustomChatMessage>

const Hyperlink = record({ text: readFrom('key', text), address: readFrom('value', text) })

export const HyperlinkChatMessage = record({
  title: text,
  description: text,
  hyperlinks_text: required(Hyperlink),
})
export type HyperlinkChatMessage = RecordOf<typeof HyperlinkChatMessage>

type Custom = ChatContentOf<'custom'>

export function decodedMap(json: string): JsonMap | null {
  try {
    const value = decodeJson(json)
    return isJsonMap(value) ? value : null
  } catch {
    return null
  }
}

function readAs<F>(type: RecordType<F>, json: string) {
  try {
    return type.fromJson(decodeJson(json))
  } catch {
    return null
  }
}

/** Without a link or text it is another type, because all fields are optional. */
export function readLinkMessage({ data }: Custom): CustomChatMessage | null {
  const message = readAs(CustomChatMessage, data)
  return message?.link || message?.text ? message : null
}

export const readHyperlinkMessage = ({ extension }: Custom) => readAs(HyperlinkChatMessage, extension)

export function readGroupCreation({ data }: Custom): string | null {
  const notice = decodedMap(data)
  return notice?.businessID === 'group_create' ? `${notice.opUser ?? ''}${notice.content ?? ''}` : null
}
