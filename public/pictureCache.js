// Keeps the last hundred pictures for a week each. A picture that isn't kept comes as if this worker weren't there, and
// is kept once the page has what it waits for.
const most = 100
const week = 7 * 24 * 60 * 60 * 1000

const cache = caches.open('image_cache_key')
/** When each picture was kept, by its address, the oldest first. */
const keptAt = new Map()
/** The browser stops the worker after some seconds without a request, and starts it anew with the next one. */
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
  // Other requests needn't wait for this worker to wake up, where the browser can be told so.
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

/** Without a network, a picture older than a week is better than none. */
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
  // The browser still has it. It would count a picture that nobody may read as seven megabytes.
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
