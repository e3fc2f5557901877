import { median, phonePage } from './browser.mjs'
import { signIn } from '../scripts/signIn.mjs'

const scrollTime = 4000

const runs = 3

/** Dropped frames while long lists, a menu of 500 dishes and the home feed scroll, compared with a short list. */
export async function measureLists(browser, app) {
  const measured = { long: [], menu: [], feed: [], short: [] }
  for (let run = 0; run < runs; run++) {
    const short = await scrollThrough(browser, app, coupons(100))
    measured.short.push(short)
    measured.long.push(await scrollThrough(browser, app, coupons(10_000)))
    measured.menu.push(await scrollThrough(browser, app, menu))
    // The same speed as in the short list: a quick flick.
    measured.feed.push(await scrollThrough(browser, app, posts(app, 1000), short.distance))
  }
  const dropped = (list) => median(measured[list].map(({ dropped }) => dropped))
  const rows = (list) => Math.max(...measured[list].map(({ rows }) => rows))
  const wrong = Math.max(...measured.menu.map(({ wrong }) => wrong))
  // Out of 240 frames.
  const isSmooth = (list, more) => dropped(list) <= dropped('short') + more
  return [
    ['frames dropped in a list of 10,000', dropped('long'), isSmooth('long', 1)],
    ['in a menu of 500 dishes', dropped('menu'), isSmooth('menu', 1)],
    ['frames in which it marked a wrong category', wrong, wrong === 0],
    ['in the home feed with 1,000 posts', dropped('feed'), isSmooth('feed', 3)],
    ['in a list of 100', dropped('short')],
    ['rows in the page, of 10,000', rows('long'), rows('long') < 50],
    ['posts in the page, of 1,000', rows('feed'), rows('feed') < 50],
  ]
}

async function scrollThrough(browser, app, { link, path, data }, distance) {
  const { page, close } = await phonePage(browser)
  await signIn(page, app)
  await page.request.post(`${app}/_test/answer`, {
    data: { path, body: { code: 200, data } },
  })
  await page.goto(`${app}/?link=${encodeURIComponent(link)}`)
  await page.locator('.page:last-of-type article').first().waitFor()
  await page.waitForTimeout(1500)
  const result = await page.evaluate(scroll, { time: scrollTime, distance })
  await close()
  return result
}

const manyOf = (length, item) => Array.from({ length }, (_, index) => item(index + 1))
const listOf = (length, item) => ({ totalCount: length, list: manyOf(length, item) })

/** 40 categories of different lengths. Each dish contains the name of its category. */
const menu = {
  link: 'vorneluser://page/takeOuthome?id=72',
  path: '/v1/food/menu',
  data: manyOf(40, (category) => ({
    id: String(category),
    name: `第${category}类`,
    items: manyOf([3, 22, 8, 17][category % 4], (dish) => ({
      id: `${category}-${dish}`,
      foodName: `第${category}类第${dish}道`,
      price: dish,
      saltStatus: 1,
    })),
  })),
}

const coupons = (length) => ({
  link: 'vorneluser://page/myCouponList',
  path: '/v2/coupon/order/page',
  data: listOf(length, (number) => ({
    orderNo: String(number),
    couponTitle: `第 ${number} 张优惠券`,
    startAndEnd: '2026-12-01 至 2027-12-31',
    orderStatus: 2,
  })),
})

/** Each with its own picture, in common aspect ratios. */
const posts = (app, length) => ({
  link: 'vorneluser://page/tab',
  path: '/v2/feed/status/recommend',
  data: listOf(length, (number) => {
    const [width, height] = [1080, 720 + ((number * 7) % 10) * 90]
    const picture = (name) => `${app}/api/picture/${name}`
    return {
      id: String(number),
      title: `第 ${number} 条动态${'，今天也很好'.repeat(number % 4)}`,
      cover: `${picture(`${width}x${height}-${number}`)}?w=${width}&h=${height}`,
      author: { nickName: `邻居 ${number}`, avatarUrl: picture(`avatar-${number}`) },
      likes: number,
    }
  }),
})

/** Runs in the page. */
async function scroll({ time, distance }) {
  const list = [...document.querySelectorAll('.page:last-of-type *')].find(
    (element) => getComputedStyle(element).overflowY === 'auto' && element.scrollHeight > 2 * innerHeight,
  )
  const frame = () => new Promise(requestAnimationFrame)
  let last = await frame()
  const start = last
  let dropped = 0
  let rows = 0
  let wrong = 0
  /** A menu highlights the category of the topmost row. */
  const isMarkedWrong = () => {
    const marked = list.querySelector('[aria-current=true]')
    if (!marked) return false
    const { top, right } = marked.parentElement.getBoundingClientRect()
    const row = document.elementFromPoint(right + 20, top + 1)?.closest('article, h2')
    return !row?.textContent.startsWith(marked.textContent.match(/第\d+类/)[0])
  }
  const end = () => distance ?? list.scrollHeight - list.clientHeight
  while (last - start < time) {
    list.scrollTop = (end() * (last - start)) / time
    const now = await frame()
    dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1)
    if (isMarkedWrong()) wrong++
    rows = Math.max(rows, list.querySelectorAll('article').length)
    last = now
  }
  return { dropped, rows, wrong, distance: end() }
}
