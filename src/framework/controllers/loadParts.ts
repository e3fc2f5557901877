import { reportError } from '../reportError'

/** Throws only if all parts fail, so that one failure doesn't hide the other parts. */
export async function loadParts(parts: Promise<unknown>[]) {
  const results = await Promise.allSettled(parts)
  const failures = results.flatMap((part) => (part.status === 'rejected' ? [part.reason as unknown] : []))
  if (parts.length && failures.length === parts.length) throw failures[0]
  failures.forEach(reportError)
}
