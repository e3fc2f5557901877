/*
 * Runs the list view with a real controller whose server is an array in memory. `open` renders the
 * view, loads the first page and returns the controller, the scroller and `topOf`, which measures
 * a row. Tests then change `served` or `hangs`, trigger a request by a call or a pull, and check
 * positions, texts and the number of requests.
 */
import { expect, test } from 'vitest'
import { h, reactive, type VNode } from 'vue'
import type { PageQuery } from '@/data/paging'
import { PagedListController } from '../controllers/PagedListController'
import { show, untilStill } from '../views/testViews'
import CollapsingHead from './CollapsingHead.vue'
import PagedListView from './PagedListView.vue'
import TwoColumns from './TwoColumns.vue'

interface Row {
  id: number
}

/**
 * Stands in for a server: tests replace `served` to change the data, and `requests` counts the
 * calls, including those that never finish.
 */
class List extends PagedListController<Row> {
  protected readonly key = 'id'
  served: Row[] = Array.from({ length: 150 }, (_, id) => ({ id }))
  requests = 0
  hangs = false

  protected async fetchPage({ currentPage, numPerPage }: PageQuery) {
    this.requests++
    // This promise never settles. Setting `hangs` to false later frees only new requests, not the
    // waiting ones.
    if (this.hangs) await new Promise(() => {})
    await new Promise((resolve) => setTimeout(resolve, 50))
    // Read after the delay, so a change of `served` in the meantime is part of the answer. Pages
    // count from 1.
    const list = this.served.slice((currentPage - 1) * numPerPage, currentPage * numPerPage)
    return { list, received: list.length, totalCount: this.served.length }
  }
}

/**
 * Heights of 60, 80 and 100 in turn, so a place can't be computed from the index and one fixed
 * height.
 */
const card = ({ item }: { item: Row }) =>
  h('p', { style: `height: ${60 + (item.id % 3) * 20}px; margin: 0` }, `第${item.id}行`)

/**
 * Longer than the 50 milliseconds of a request, so its effects can show.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 200))

async function open(slots: object, around = (list: VNode) => list) {
  // The view must get the reactive proxy, or changes made by the controller wouldn't render.
  const list = reactive(new List()) as List
  const place = show(() =>
    h(
      'div',
      { style: 'height: 600px; width: 375px' },
      around(h(PagedListView<Row>, { list: list as never }, slots)),
    ),
  )
  await list.loadList({ refresh: true })
  const scroller = place.querySelector<HTMLElement>('.overflow-y-auto')!
  // Undefined for a row that isn't rendered, which is normal for rows far from the screen.
  const topOf = (id: number) =>
    [...place.querySelectorAll('p')]
      .find(({ textContent }) => textContent === `第${id}行`)
      ?.getBoundingClientRect().top
  await expect.poll(() => topOf(0)).toBeDefined()
  return { list, scroller, topOf }
}

test.each<[string, number, object]>([
  ['rows', 2, { default: card }],
  [
    'two columns',
    // Unseen cards above the screen have an estimated height. Without `useKeptPlace` the difference would be 140.
    80,
    {
      rows: (rows: object) => h(TwoColumns<Row>, { ...rows, heightOf: () => 80 } as never, { default: card }),
    },
  ],
])(
  'keeps the visible rows in place when %s are added and removed above them',
  async (_what, tolerance, slots) => {
    const { list, scroller, topOf } = await open(slots)
    while (list.items!.length < 60) await list.loadList()
    // Set again at each attempt, because the browser limits the position until the content is high
    // enough.
    await expect.poll(() => (scroller.scrollTop = 1500) && scroller.scrollTop).toBe(1500)
    // The first row whose top is in the upper 300 pixels. Rows that aren't rendered count as -1
    // and are skipped.
    const visible = () => list.items!.find(({ id }) => (topOf(id) ?? -1) >= 0 && topOf(id)! < 300)
    await expect.poll(visible).toBeDefined()
    await untilStill(() => topOf(visible()!.id))
    const { id } = visible()!
    const before = topOf(id)!

    // Three rows of 100, 60 and 80 come in and one of 80 goes, all above the screen. In a single
    // column the content there grows by 160, which the scroll position has to make up for.
    list.served = [{ id: 1001 }, { id: 1002 }, { id: 1003 }, ...list.served.filter(({ id }) => id !== 4)]
    await list.refreshSilentlyFromStart()
    await expect.poll(() => list.items![0].id).toBe(1001)
    await untilStill(() => topOf(id))
    expect(Math.abs(topOf(id)! - before)).toBeLessThan(tolerance)
  },
)

test.each<[string, number, (list: VNode) => VNode]>([
  ['at the top', 0, (list) => list],
  [
    'below the bar of a collapsed head',
    40,
    (list) =>
      h(CollapsingHead, null, {
        head: () => h('div', { style: 'height: 200px' }),
        bar: () => h('div', { style: 'height: 40px' }),
        default: () => list,
      }),
  ],
])('starts another filter %s', async (_where, top, around) => {
  const tall = (text?: string) => h('p', { style: 'height: 300px; margin: 0' }, text)
  const rows = ({ items }: { items: Row[] }) => items.map(({ id }) => tall(`第${id}行`))
  const loading = () => Array.from({ length: 5 }, () => tall())
  const { list, scroller, topOf } = await open({ rows, loading }, around)
  await settle()
  while (list.items!.length < 60) await list.loadList()
  await expect.poll(() => (scroller.scrollTop = 1500) && scroller.scrollTop).toBe(1500)
  await list.choose('another')
  // Below a collapsed head the first row starts at 40, under the bar: the new filter goes to its
  // start without opening the head.
  await expect.poll(() => topOf(0)! - scroller.getBoundingClientRect().top).toBe(top)
  await settle()
  // Still ten rows after a while, so the old scroll position didn't make the list load a further
  // page.
  expect([topOf(0)! - scroller.getBoundingClientRect().top, list.items!.length]).toEqual([top, 10])
})

test('shows the end of the list also during a refresh', async () => {
  const { list, scroller } = await open({ default: card })
  list.served = list.served.slice(0, 15)
  await list.loadList()
  await expect.poll(() => scroller.textContent).toContain('没有更多数据了')
  list.hangs = true
  // Not awaited, as this request never ends. The text must stay although the end of the new list
  // isn't known yet.
  void list.refreshSilentlyFromStart()
  await settle()
  expect(scroller.textContent).toContain('没有更多数据了')
})

test('reloads after a pull, even while another request hangs', async () => {
  const { list, scroller } = await open({ default: card })
  const pull = async (distance: number) => {
    const at = (clientY: number) => ({ bubbles: true, button: 0, buttons: 1, clientX: 100, clientY })
    const target = scroller.querySelector('p')!
    target.dispatchEvent(new MouseEvent('mousedown', at(100)))
    // Moves and release go to the window, because `usePull` listens there so that a drag can leave
    // the element. The first step of 20 is above its threshold of 5 for a drag.
    for (let way = 20; way <= distance; way += 20)
      window.dispatchEvent(new MouseEvent('mousemove', at(100 + way)))
    window.dispatchEvent(new MouseEvent('mouseup', at(100 + distance)))
    await settle()
  }
  list.hangs = true
  void list.refreshSilentlyFromStart()
  await expect.poll(() => list.requests).toBe(2)
  // At the default ratio of 0.6 this is 120, more than the 70 a refresh needs. The shorter pull
  // below gives 36 and only closes or reopens the header.
  await pull(200)
  await expect.poll(() => list.requests).toBe(3)
  await pull(60)
  expect(list.requests).toBe(3)
  list.hangs = false
  list.served = [{ id: 7 }]
  await pull(200)
  // Requests 2 and 3 still hang, so this row can only come from the fourth.
  await expect.poll(() => list.items).toEqual([{ id: 7 }])
  expect(list.requests).toBe(4)
  await expect.poll(() => list.pagingState.state).toBe('noMoreFirst')
  await expect.poll(() => scroller.querySelector('svg')).toBeNull()
})
