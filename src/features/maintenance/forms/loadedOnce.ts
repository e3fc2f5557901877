import { withRequestDefaults } from '@/net/requestDefaults'

/** Caches the result of `load`, but not a failure. Outlives the page load that starts it. */
export function loadedOnce<T>(load: () => Promise<T>) {
  let loading: Promise<T> | undefined
  return () =>
    (loading ??= withRequestDefaults({ signal: undefined }, load).catch((error) => {
      loading = undefined
      throw error
    }))
}
