import { gzipSync } from 'node:zlib'
import { skipGreetings } from '../scripts/signIn.mjs'
import { median, newPhone, openPage } from './browser.mjs'

const runs = 15

/** How long people wait for the first post, beside the text of a bare page of the same stack, and how much loads. */
export async function measureStartUp(browser, app, bare) {
  const [posts, text] = [await startAgain(browser, app, 'article'), await startAgain(browser, bare, 'p')]
  const times = { posts: [], text: [] }
  for (let run = 0; run < runs; run++) {
    times.text.push(await text.time())
    times.posts.push(await posts.time())
  }
  const [own, least] = [median(times.posts), median(times.text)]
  const size = await posts.codeSize()
  await Promise.all([posts.close(), text.close()])
  return [
    ['first post at a second start, processor slowed 4 times', `${own.toFixed(0)} ms`],
    ['first text of a bare page', `${least.toFixed(0)} ms`],
    ['ratio', (own / least).toFixed(2), own / least <= 2],
    ['JavaScript and CSS for it, compressed', `${(size / 1000).toFixed(0)} kB`],
  ]
}

/** Opens an address on a phone, and then as often as asked again, until a frame has shown what is waited for. */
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

/** Runs in the page, before its own code. */
function noteFirstFrame(awaited) {
  const look = () => {
    if (!document.querySelector(awaited)) return requestAnimationFrame(look)
    setTimeout(() => (window.shownAt = performance.now()))
  }
  requestAnimationFrame(look)
}

/** Of all that was asked for before that frame. */
async function codeSize(shownAt, page, files) {
  const asked = await page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name, startTime }) => ({ name, startTime })),
  )
  const needed = asked.filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < shownAt)
  const sizes = needed.map(async ({ name }) => gzipSync(await files.get(name).body()).length)
  return (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
}
