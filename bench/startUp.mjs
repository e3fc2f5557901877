import { gzipSync } from 'node:zlib'
import { median, phonePage } from './browser.mjs'

const runs = 15

/** How long the app takes to its first screen, beside a bare page of the same stack, and how much it loads. */
export async function measureStartUp(browser, app, bare) {
  const times = { app: [], bare: [] }
  await firstScreen(browser, app)
  await firstScreen(browser, bare)
  for (let run = 0; run < runs; run++) {
    times.bare.push(await firstScreen(browser, bare))
    times.app.push(await firstScreen(browser, app))
  }
  const [own, least] = [median(times.app), median(times.bare)]
  const size = await codeSize(browser, app)
  return [
    ['first screen, processor slowed 4 times', `${own.toFixed(0)} ms`],
    ['the same of a bare page', `${least.toFixed(0)} ms`],
    ['ratio', (own / least).toFixed(2), own / least <= 1.5],
    ['JavaScript and CSS for it, compressed', `${(size / 1000).toFixed(0)} kB`, size <= 150_000],
  ]
}

/** From opening the address to the first frame with a text or picture. */
async function firstScreen(browser, address) {
  const { page, close } = await phonePage(browser, { slowed: 4 })
  await page.goto(address, { waitUntil: 'commit' })
  const time = await paintedAt(page)
  await close()
  return time
}

const paintedAt = (page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        const observer = new PerformanceObserver((list) => {
          const [painted] = list.getEntriesByName('first-contentful-paint')
          if (painted) resolve(painted.startTime)
        })
        observer.observe({ type: 'paint', buffered: true })
      }),
  )

/** Of all that was asked for before the first screen was there. */
async function codeSize(browser, address) {
  const { page, close } = await phonePage(browser)
  const files = new Map()
  page.on('response', (response) => files.set(response.url(), response))
  await page.goto(address, { waitUntil: 'load' })
  const painted = await paintedAt(page)
  const asked = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name, startTime }) => ({ name, startTime })),
  )
  const needed = asked.filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < painted)
  const sizes = needed.map(async ({ name }) => gzipSync(await files.get(name).body()).length)
  const size = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
  await close()
  return size
}
