import { phonePage } from './browser.mjs'
import { signIn } from '../scripts/signIn.mjs'

const times = 200

/** Objects and memory that remain after opening and closing a page many times. */
export async function measurePages(browser, app) {
  const { page, devTools, close } = await phonePage(browser)
  await page.addInitScript(countTimers)
  await signIn(page, app)
  // The listeners for links and the back key start after the first screen.
  await page.goto(app, { waitUntil: 'networkidle' })

  await openAndClose(page, 20)
  const before = await state(page, devTools)
  await openAndClose(page, times)
  const after = await state(page, devTools)
  await page.evaluate(() => phone.links.emit('link', 'vorneluser://page/myCouponList'))
  await page.waitForSelector('.page + .page article')
  const controllers = await countInHeap(devTools, 'MyCouponListController')
  await close()

  const growth = (after.heap - before.heap) / 1e6
  const left = (what) => after[what] - before[what]
  return [
    [`heap after ${times} pages`, `${growth.toFixed(2)} MB more`, growth <= 2],
    ['controllers with one page open', controllers, controllers === 1],
    ['listeners left behind', left('listeners'), left('listeners') <= 0],
    ['timers left behind', left('timers'), left('timers') <= 0],
    ['elements left behind', left('elements'), left('elements') <= 0],
  ]
}

async function openAndClose(page, times) {
  await page.evaluate(async (times) => {
    const until = async (isDone) => {
      while (!isDone()) await new Promise(requestAnimationFrame)
    }
    const pages = () => document.querySelectorAll('.page').length
    for (let time = 0; time < times; time++) {
      phone.links.emit('link', 'vorneluser://page/myCouponList')
      await until(() => document.querySelector('.page + .page article'))
      phone.shell.emit('backKey')
      await until(() => pages() === 1)
    }
  }, times)
  await page.waitForTimeout(3000)
}

async function state(page, devTools) {
  await devTools.send('HeapProfiler.collectGarbage')
  await devTools.send('Performance.enable')
  const { metrics } = await devTools.send('Performance.getMetrics')
  const metric = (name) => metrics.find((metric) => metric.name === name).value
  return {
    heap: metric('JSHeapUsedSize'),
    listeners: metric('JSEventListeners'),
    elements: metric('Nodes'),
    timers: await page.evaluate(() => window.timers.size),
  }
}

/** Number of objects of a class in memory. */
async function countInHeap(devTools, className) {
  const chunks = []
  devTools.on('HeapProfiler.addHeapSnapshotChunk', ({ chunk }) => chunks.push(chunk))
  await devTools.send('HeapProfiler.takeHeapSnapshot', { reportProgress: false })
  const { snapshot, nodes, strings } = JSON.parse(chunks.join(''))
  const { node_fields: fields, node_types: types } = snapshot.meta
  const [type, name] = [fields.indexOf('type'), fields.indexOf('name')]
  const [object, wanted] = [types[0].indexOf('object'), strings.indexOf(className)]
  let count = 0
  for (let node = 0; node < nodes.length; node += fields.length) {
    if (nodes[node + type] === object && nodes[node + name] === wanted) count++
  }
  return count
}

/** Runs in the page before the app's code. */
function countTimers() {
  window.timers = new Set()
  for (const [start, stop] of [
    ['setInterval', 'clearInterval'],
    ['setTimeout', 'clearTimeout'],
  ]) {
    const [original, originalStop] = [window[start], window[stop]]
    window[start] = (action, ...rest) => {
      const id = original(
        (...input) => {
          if (start === 'setTimeout') window.timers.delete(id)
          action(...input)
        },
        ...rest,
      )
      window.timers.add(id)
      return id
    }
    window[stop] = (id) => {
      window.timers.delete(id)
      originalStop(id)
    }
  }
}
