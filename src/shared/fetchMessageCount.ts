import { apiGet } from '@/net/apiClient'

type MessageKind = 'comment' | 'follow' | 'like_status' | 'like_comment' | 'system'

export async function fetchMessageCount(kinds: MessageKind[] = []) {
  const count = await apiGet(`/v1/feed/msg/counts?types=${kinds.join()}`)
  return Number.isInteger(count) ? (count as number) : 0
}
