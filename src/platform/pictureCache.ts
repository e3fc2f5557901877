/** Unregisters the worker at once, because the next start would wait for it. It still serves this page. */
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
