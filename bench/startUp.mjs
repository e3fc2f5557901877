import { gzipSync } from 'node:zlib'
import { skipGreetings } from '../scripts/signIn.mjs'
import { median, newPhone, openPage } from './browser.mjs'

const runs = 15

/**
 * Time until the first post is visible and the bytes loaded, compared with a bare page of the same stack. Served
 * locally, so without network latency.
 */
export async function measureStartUp(browser, app, bare) {
  const [posts, text] = [await startAgain(browser, app, 'article'), await startAgain(browser, bare, 'p')]
  const times = { text: [], atOnce: [], late: [] }
  for (let run = 0; run < runs; run++) {
    times.text.push(await text.time())
    times.atOnce.push(await posts.time())
    await answerLate(app)
    times.late.push(await posts.time())
  }
  const [least, atOnce, late] = Object.values(times).map(median)
  const size = await posts.codeSize()
  await Promise.all([posts.close(), text.close()])
  // The same build has 1.8 on one machine and 2.2 on another.
  const besideLeast = (time) => [(time / least).toFixed(2), time / least <= 2.5]
  const inMilliseconds = (time) => `${time.toFixed(0)} ms`
  return [
    ['first text of a bare page, processor slowed 4 times', inMilliseconds(least)],
    ['first post at a second start', inMilliseconds(atOnce)],
    ['ratio', ...besideLeast(atOnce)],
    ['first post where the answer takes a second', inMilliseconds(late)],
    ['ratio', ...besideLeast(late)],
    ['JavaScript and CSS for it, compressed', `${(size / 1000).toFixed(0)} kB`],
  ]
}

/** Resolves with the next response that contains posts. */
const answerLate = (app) =>
  fetch(`${app}/_test/answer`, {
    method: 'POST',
    body: JSON.stringify({ path: '/v2/feed/status/recommend', delay: 1000 }),
  })

/** Opens an address several times and measures until a frame shows the awaited element. */
async function startAgain(browser, address, awaited) {
  const phone = await newPhone(browser)
  await skipGreetings(phone)
  await phone.addInitScript(noteFirstFrame, awaited)

  async function open(measure, slowed = 4) {
    const { page } = await openPage(phone, { slowed })
    const files = new Map()
    page.on('response', (response) => files.set(response.url(), response))
    await page.goto(address, { waitUntil: 'commit' })
    const shownAt = await (await page.waitForFunction(() => window.shownAt)).jsonValue()
    const measured = await measure(shownAt, page, files)
    await page.close()
    return measured
  }
  await open((_, page) => page.waitForTimeout(2000), 1)

  return {
    time: () => open((shownAt) => shownAt),
    codeSize: () => open(codeSize),
    close: () => phone.close(),
  }
}

/** Runs in the page before the app's code. */
function noteFirstFrame(awaited) {
  const look = () => {
    if (!document.querySelector(awaited)) return requestAnimationFrame(look)
    setTimeout(() => (window.shownAt = performance.now()))
  }
  requestAnimationFrame(look)
}

/** Of all requests before that frame. */
async function codeSize(shownAt, page, files) {
  const asked = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name, startTime }) => ({ name, startTime })),
  )
  const needed = asked.filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < shownAt)
  const sizes = needed.map(async ({ name }) => gzipSync(await files.get(name).body()).length)
  return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
}
