import type { ChatMessage } from '@/platform/chatRecords'

/** Puts a message where it belongs by its time, in place of itself if it is there already. */
export function placed(messages: ChatMessage[], message: ChatMessage): ChatMessage[] {
  const others = messages.filter(({ id }) => id !== message.id)
  const place = others.findLastIndex(({ timestamp }) => timestamp <= message.timestamp) + 1
  return [...others.slice(0, place), message, ...others.slice(place)]
}

/** Whether messages that are known and some that were asked for belong together without a gap. */
export const areJoined = (known: ChatMessage[], asked: ChatMessage[]) => {
  const ids = new Set(asked.map(({ id }) => id))
  return known.some(({ id }) => ids.has(id))
}

/**
 * The newest messages as the service has them, below what was known before them. What has come or been written since
 * the service was asked isn't lost.
 */
export function withNewest(known: ChatMessage[], newest: ChatMessage[]): ChatMessage[] {
  const ids = new Set(newest.map(({ id }) => id))
  const start = known.findIndex(({ id }) => ids.has(id))
  const older = start < 0 ? [] : known.slice(0, start)
  const end = newest.at(-1)?.timestamp ?? 0
  const isMissing = ({ id, status, timestamp }: ChatMessage) =>
    !ids.has(id) && (status !== 'sent' || timestamp >= end)
  return known
    .slice(Math.max(0, start))
    .filter(isMissing)
    .reduce(placed, [...older, ...newest])
}
