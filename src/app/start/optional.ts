/*
 * Waits for a step at most five seconds and reports its failure, so the caller goes on; late work
 * keeps running.
 */
import { reportError } from '@/framework/reportError'

const longestStep = 5000

export async function optional(work: () => Promise<unknown>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLong = new Promise((resolve) => (timer = setTimeout(resolve, longestStep)))
  await Promise.race([work().catch(reportError), tooLong])
  clearTimeout(timer)
}
