/**
 * Caches shown pictures for a week, with a service worker. Unregisters the worker at once, because the next
 * start would have to wait for it. An unregistered worker still serves the current page.
 */
export async function startPictureCache() {
  const { serviceWorker: workers } = navigator
  if (!workers) return
  const isClaimed = new Promise((resolve) =>
    workers.addEventListener('controllerchange', resolve, { once: true }),
  )
  const registration = await workers.register('/pictureCache.js')
  if (!workers.controller) await isClaimed
  await registration.unregister()
}
