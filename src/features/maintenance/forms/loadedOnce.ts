/** Loads something the first time it is wanted, and again after a load that has failed. */
export function loadedOnce<T>(load: () => Promise<T>) {
  let loading: Promise<T> | undefined
  return () =>
    (loading ??= load().catch((error) => {
      loading = undefined
      throw error
    }))
}
