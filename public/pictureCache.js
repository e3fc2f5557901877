// Pictures that were shown stay on the phone: a hundred of them, for a week each. One that isn't known comes as if this
// worker weren't there, and is kept once the page has what it waits for.
const most = 100
const week = 7 * 24 * 60 * 60 * 1000

const cache = caches.open('image_cache_key')
/** When each was kept, by its address. */
const keptAt = new Map()
const isReady = readKept()

async function readKept() {
  const pictures = await cache
  for (const { url } of await pictures.keys()) {
    const known = await pictures.match(url)
    keptAt.set(url, Number(known.headers.get('kept-at')))
  }
}

addEventListener('install', (event) => {
  // Other requests needn't wait for this worker to wake up, where the browser can be told so.
  event.addRoutes?.({ condition: { not: { requestDestination: 'image' } }, source: 'network' })
  skipWaiting()
})
addEventListener('activate', (event) => event.waitUntil(isReady.then(() => clients.claim())))
addEventListener('fetch', (event) => {
  const { destination, url } = event.request
  const isOurs = url.startsWith(`${location.origin}/assets/`)
  if (destination !== 'image' || isOurs) return
  const isFresh = Date.now() - keptAt.get(url) < week
  if (isFresh || (keptAt.has(url) && !navigator.onLine)) event.respondWith(readPicture(event.request))
  else event.waitUntil(keep(url).catch(() => {}))
})

async function readPicture(request) {
  return (await (await cache).match(request.url)) ?? fetch(request)
}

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
