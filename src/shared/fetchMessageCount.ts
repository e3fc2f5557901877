import { apiGet } from '@/net/apiClient'

type MessageKind = 'comment' | 'follow' | 'like_status' | 'like_comment' | 'system'

/** Returns the number of unread messages. Without kinds, counts all. */
export async function fetchMessageCount(kinds: MessageKind[] = []) {
  const count = await apiGet(`/v1/feed/msg/counts?types=${kinds.join()}`)
  return Number.isInteger(count) ? (count as number) : 0
}
