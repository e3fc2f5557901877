import { apiGet } from '@/net/apiClient'

type MessageKind = 'comment' | 'follow' | 'like_status' | 'like_comment' | 'system'

/** How many messages of the given kinds, or of all, the user hasn't read. */
export async function fetchMessageCount(kinds: MessageKind[] = []) {
  const count = await apiGet(`/v1/feed/msg/counts?types=${kinds.join()}`)
  return Number.isInteger(count) ? (count as number) : 0
}
