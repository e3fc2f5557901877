// Caches the last hundred pictures, each for a week. The browser loads other pictures itself. They are cached
// two seconds later, so that this doesn't slow down the page.
const most = 100
const week = 7 * 24 * 60 * 60 * 1000

const cache = caches.open('image_cache_key')
/** Time when each picture was cached, by URL, oldest first. */
const keptAt = new Map()
/** Whether `keptAt` has been loaded. The browser stops idle workers, and restarts them when needed. */
let isReady = false
const ready = readKept()
  .catch(() => {})
  .then(() => (isReady = true))

async function readKept() {
  const pictures = await cache
  const [requests, responses] = await Promise.all([pictures.keys(), pictures.matchAll()])
  requests.forEach(({ url }, index) => keptAt.set(url, Number(responses[index].headers.get('kept-at'))))
}

addEventListener('install', (event) => {
  // If the browser supports routes, other requests don't wait for the worker to start.
  event.addRoutes?.({ condition: { not: { requestDestination: 'image' } }, source: 'network' })
  skipWaiting()
})
addEventListener('activate', (event) => event.waitUntil(ready.then(() => clients.claim())))
addEventListener('fetch', (event) => {
  const { destination, url } = event.request
  const isOurs = url.startsWith(`${location.origin}/assets/`)
  if (destination !== 'image' || isOurs) return
  if (isReady && !isUsable(url)) keepLater(event)
  else event.respondWith(readPicture(event))
})

/** Pictures older than a week are only used without a network. */
function isUsable(url) {
  return Date.now() - keptAt.get(url) < week || (keptAt.has(url) && !navigator.onLine)
}

async function readPicture(event) {
  const { request } = event
  await ready
  const kept = isUsable(request.url) && (await (await cache).match(request.url))
  if (kept) return kept
  keepLater(event)
  return fetch(request)
}

const keepLater = (event) => event.waitUntil(keep(event.request.url).catch(() => {}))

async function keep(url) {
  await new Promise((resolve) => setTimeout(resolve, 2000))
  // Reads the browser's own cache. Without CORS, a browser counts each picture as about 7 MB of storage.
  const picture = await fetch(url, { mode: 'cors', credentials: 'omit', cache: 'force-cache' })
  if (!picture.ok) return
  const time = Date.now()
  const headers = { 'Content-Type': picture.headers.get('Content-Type') ?? '', 'kept-at': String(time) }
  const pictures = await cache
  await pictures.put(url, new Response(picture.body, { headers }))
  keptAt.delete(url)
  keptAt.set(url, time)
  for (const old of [...keptAt.keys()].slice(0, -most)) {
    keptAt.delete(old)
    await pictures.delete(old)
  }
}
