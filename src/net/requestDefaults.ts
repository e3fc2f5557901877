import type { CallOptions } from './apiClient'

let current: CallOptions = {}

export const requestDefaults = () => current

/** Requests that `work` starts before its first `await` get these options, unless they have their own. */
export function withRequestDefaults<T>(defaults: CallOptions, work: () => T): T {
  const outer = current
  current = { ...outer, ...defaults }
  try {
    return work()
  } finally {
    current = outer
  }
}
