import { median, phonePage } from './browser.mjs'
import { signIn } from '../scripts/signIn.mjs'

const scrollTime = 4000

const runs = 3

/** How many frames a long list drops while it scrolls from end to end, beside a short one. */
export async function measureLists(browser, app) {
  const long = []
  const short = []
  for (let run = 0; run < runs; run++) {
    long.push(await scrollThrough(browser, app, 10_000))
    short.push(await scrollThrough(browser, app, 100))
  }
  const dropped = (lists) => median(lists.map((list) => list.dropped))
  const rows = Math.max(...long.map((list) => list.rows))
  return [
    ['frames dropped in a list of 10,000', dropped(long), dropped(long) <= dropped(short) + 1],
    ['the same of 100', dropped(short)],
    ['rows in the page, of 10,000', rows, rows < 50],
  ]
}

async function scrollThrough(browser, app, length) {
  const { page, close } = await phonePage(browser)
  await signIn(page, app)
  await page.request.post(`${app}/_test/answer`, {
    data: {
      path: '/v2/coupon/order/page',
      body: { code: 200, data: { totalCount: length, list: coupons(length) } },
    },
  })
  await page.goto(`${app}/?link=${encodeURIComponent('vorneluser://page/myCouponList')}`)
  await page.getByText('券号').first().waitFor()
  await page.waitForTimeout(1500)
  const result = await page.evaluate(scrollToEnd, scrollTime)
  await close()
  return result
}

const coupons = (length) =>
  Array.from({ length }, (_, index) => ({
    orderNo: String(index + 1),
    couponTitle: `第 ${index + 1} 张优惠券`,
    startAndEnd: '2026-12-01 至 2027-12-31',
    orderStatus: 2,
  }))

/** Runs in the page. */
async function scrollToEnd(time) {
  const list = [...document.querySelectorAll('.page:last-of-type *')].find(
    (element) => getComputedStyle(element).overflowY === 'auto',
  )
  const frame = () => new Promise(requestAnimationFrame)
  let last = await frame()
  const start = last
  let dropped = 0
  let rows = 0
  while (last - start < time) {
    const end = list.scrollHeight - list.clientHeight
    list.scrollTop = (end * (last - start)) / time
    const now = await frame()
    dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1)
    rows = Math.max(rows, list.querySelectorAll('article').length)
    last = now
  }
  return { dropped, rows }
}
