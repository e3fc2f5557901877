/**
 * Lets pictures that were shown answer from the phone for a week. The next start must not wait for the worker that does
 * so: no longer registered, it still serves this page, and goes with it.
 */
export async function keepPictures() {
  const { serviceWorker: workers } = navigator
  if (!workers) return
  const isClaimed = new Promise((resolve) =>
    workers.addEventListener('controllerchange', resolve, { once: true }),
  )
  const registration = await workers.register('/pictureCache.js')
  if (!workers.controller) await isClaimed
  await registration.unregister()
}
