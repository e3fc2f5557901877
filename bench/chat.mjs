import { median, phonePage } from './browser.mjs'
import { signIn } from '../scripts/signIn.mjs'

const runs = 5
const scrollTime = 4000
/** Pixels per second of a quick flick. */
const speed = 3000

/** Time to open a conversation of 10,000 messages compared with one of 20, and dropped frames while scrolling back. */
export async function measureChat(browser, app) {
  const { page, close } = await phonePage(browser)
  await signIn(page, app)
  await page.goto(app)
  await page.waitForSelector('nav')
  const times = { long: [], short: [] }
  await open(page, 'group_g-course')
  for (let run = 0; run < runs; run++) {
    times.short.push(await open(page, 'group_g-course'))
    times.long.push(await open(page, 'group_g-nightrun'))
  }
  await page.evaluate(openPage, 'group_g-nightrun')
  await page.waitForTimeout(1000)
  const back = await page.evaluate(scroll, { time: scrollTime, speed: -speed })
  const again = await page.evaluate(scroll, { time: scrollTime, speed })
  await close()

  const [long, short] = [median(times.long), median(times.short)]
  return [
    ['to open a conversation of 10,000 messages', `${long.toFixed(0)} ms`, long <= short * 1.2 + 20],
    ['one of 20', `${short.toFixed(0)} ms`],
    [
      `frames dropped while ${back.passed} older messages come`,
      back.dropped,
      back.dropped <= 4 * again.dropped + 10,
    ],
    ['when they are there', again.dropped],
    ['messages in the page', back.rows, back.rows < 60],
  ]
}

async function open(page, id) {
  const time = await page.evaluate(openPage, id)
  await page.evaluate(() => phone.shell.emit('backKey'))
  await page.waitForFunction(() => document.querySelectorAll('.page').length === 1)
  return time
}

/** Runs in the page. Returns the time until the newest message is visible. */
async function openPage(id) {
  const start = performance.now()
  phone.links.emit('link', `vorneluser://page/chatConversationDetail?conversationID=${id}`)
  while (!document.querySelector('.page + .page article')) await new Promise(requestAnimationFrame)
  return performance.now() - start
}

/** Runs in the page. */
async function scroll({ time, speed }) {
  const list = [...document.querySelectorAll('.page:last-of-type *')].find(
    (element) =>
      getComputedStyle(element).overflowY === 'auto' && element.scrollHeight > element.clientHeight,
  )
  const first = () => Number(/（(\d+)）/.exec(list.querySelector('article').textContent)[1])
  const frame = () => new Promise(requestAnimationFrame)
  const firstBefore = first()
  let last = await frame()
  const start = last
  let dropped = 0
  let rows = 0
  while (last - start < time) {
    const now = await frame()
    list.scrollTop += (speed * (now - last)) / 1000
    dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1)
    rows = Math.max(rows, list.querySelectorAll('article').length)
    last = now
  }
  return { dropped, rows, passed: Math.abs(first() - firstBefore) }
}
