import type { CallOptions } from './apiClient'

let current: CallOptions = {}

export const requestDefaults = () => current

/** Sets default options for all requests that `work` starts before its first `await`. */
export function withRequestDefaults<T>(defaults: CallOptions, work: () => T): T {
  const outer = current
  current = { ...outer, ...defaults }
  try {
    return work()
  } finally {
    current = outer
  }
}

export const quietly = <T>(request: () => T) => withRequestDefaults({ quiet: true }, request)
