import { reportError } from '../reportError'

/**
 * Waits for what a page consists of, each part for itself: one that fails keeps no other from being seen. Only if none
 * has come is there nothing to show.
 */
export async function loadParts(parts: Promise<unknown>[]) {
  const ended = await Promise.allSettled(parts)
  const failures = ended.flatMap((part) => (part.status === 'rejected' ? [part.reason as unknown] : []))
  if (parts.length && failures.length === parts.length) throw failures[0]
  failures.forEach(reportError)
}
