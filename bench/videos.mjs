import { phonePage } from './browser.mjs'
import { signIn } from '../scripts/signIn.mjs'

const videos = 50
/** Milliseconds between swipes. */
const pause = 400

/** Dropped frames and memory while swiping through fifty videos. */
export async function measureVideos(browser, app) {
  const { page, devTools, close } = await phonePage(browser)
  await signIn(page, app)
  const answer = await page.request.post(`${app}/api/v2/feed/status/video`, { data: { currentPage: 1 } })
  const { list } = (await answer.json()).data
  const [{ id }] = list
  // The sample world has fewer videos, and none is recommended twice.
  const others = Array.from({ length: videos }, (_, index) => ({
    ...list[index % list.length],
    id: `video${index}`,
  }))
  await page.request.post(`${app}/_test/answer`, {
    data: { path: '/v2/feed/status/videoRecommend', body: { code: 200, data: { list: others } } },
  })
  await page.goto(`${app}/?link=${encodeURIComponent(`vorneluser://page/mediaListPage?id=${id}`)}`)
  await page.locator('video').first().waitFor()
  await page.waitForTimeout(1500)

  const heap = async () => {
    await devTools.send('HeapProfiler.collectGarbage')
    return (await devTools.send('Runtime.getHeapUsage')).usedSize
  }
  const before = await heap()
  const still = await page.evaluate(watch)
  const { dropped, time, players, ready, shown } = await page.evaluate(swipe, { videos, pause })
  const growth = ((await heap()) - before) / 1e6
  await close()
  return [
    [`videos leafed through`, shown, shown === videos],
    ['frames dropped a second meanwhile', rate(dropped, time), rate(dropped, time) <= still + 3],
    ['while one is simply watched', still],
    ['of them ready when they came into view', ready, ready >= videos - 2],
    ['players at a time', players, players <= 3],
    [`heap after ${videos} videos`, `${growth.toFixed(2)} MB more`, growth <= 5],
  ]
}

const rate = (dropped, time) => Math.round((dropped / time) * 1000)

/** Runs in the page. Dropped frames per second while one video plays. */
async function watch() {
  const frame = () => new Promise(requestAnimationFrame)
  const start = await frame()
  let [last, dropped] = [start, 0]
  while (last - start < 3000) {
    const now = await frame()
    dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1)
    last = now
  }
  return Math.round((dropped / (last - start)) * 1000)
}

/** Runs in the page. */
async function swipe({ videos, pause }) {
  const strip = document.querySelector('.snap-y')
  const frame = () => new Promise(requestAnimationFrame)
  const inView = () => document.querySelector('.snap-start:not([inert]) video')
  const counted = { dropped: 0, time: 0, players: 0, ready: 0, shown: 0 }
  for (let video = 1; video <= videos; video++) {
    const end = video * strip.clientHeight
    strip.scrollTo({ top: end, behavior: 'smooth' })
    const start = await frame()
    let last = start
    while (last - start < 3000 && (Math.abs(strip.scrollTop - end) > 1 || last - start < pause)) {
      const now = await frame()
      counted.dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1)
      counted.players = Math.max(counted.players, document.querySelectorAll('video').length)
      last = now
    }
    counted.time += last - start
    if (Math.abs(strip.scrollTop - end) <= 1) counted.shown++
    if (inView()?.readyState >= 3) counted.ready++
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
  return counted
}
