import { describe, expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../loadingStates'
import { PagedListController } from './PagedListController'

interface Row {
  id: number
}
const newest = 1000

/** A server with 300 rows that others change as well. */
class Server {
  rows: Row[] = Array.from({ length: 300 }, (_, id) => ({ id }))

  private newest = newest

  add(count: number) {
    this.rows = [...Array.from({ length: count }, () => ({ id: this.newest++ })), ...this.rows]
  }
  remove(...ids: number[]) {
    this.rows = this.rows.filter(({ id }) => !ids.includes(id))
  }
  page({ currentPage, numPerPage }: PageQuery) {
    const list = this.rows.slice((currentPage - 1) * numPerPage, currentPage * numPerPage)
    return { list, received: list.length, totalCount: this.rows.length }
  }
}

class List extends PagedListController<Row> {
  protected readonly key = 'id'
  readonly server = new Server()
  /** Run once, before the server reads the next request or before its response arrives. */
  onTheWay: { there?: () => void; back?: () => void } = {}

  protected async fetchPage(query: PageQuery) {
    const { there, back } = this.onTheWay
    this.onTheWay = {}
    there?.()
    const page = this.server.page(query)
    back?.()
    return page
  }

  finish(...ids: number[]) {
    this.server.remove(...ids)
    this.changeItems(this.items!.filter(({ id }) => !ids.includes(id)))
  }
  async readTo(count: number) {
    while (this.items!.length < count && this.pagingState.state === State.inactive) await this.loadList()
  }
}
const idsOf = (rows: Row[] | null) => rows!.map(({ id }) => id)

describe.each<[string, (list: List) => unknown]>([
  ['nothing happens', () => {}],
  ['new rows arrive', ({ server }) => server.add(3)],
  ['many new rows arrive', ({ server }) => server.add(45)],
  ['the user removes rows', (list) => list.finish(5, 17, 148)],
  ['others remove loaded and unloaded rows', ({ server }) => server.remove(3, 99, 100, 131, 155, 290)],
  [
    'others remove and add rows',
    ({ server }) => {
      server.remove(3, 99, 100, 131)
      server.add(2)
    },
  ],
  [
    'the user removes rows before the server reads a request',
    (list) => (list.onTheWay.there = () => list.finish(7, 120)),
  ],
  [
    'the user removes rows before a response arrives',
    (list) => (list.onTheWay.back = () => list.finish(7, 120)),
  ],
  [
    'a refresh fails',
    async (list) => {
      list.onTheWay.back = () => {
        list.finish(7)
        throw new Error()
      }
      await list.refreshSilentlyFromStart()
    },
  ],
])('with 150 loaded rows, after this: %s', (_what, happen) => {
  const open = async () => {
    const list = reactive(new List()) as List
    await list.loadList({ refresh: true })
    await list.readTo(150)
    await happen(list)
    return list
  }

  test('shows the server’s rows after a silent refresh', async () => {
    const list = await open()
    const { length } = list.items!
    await list.refreshSilentlyFromStart()
    const { rows } = list.server
    expect(list.items!.length).toBeGreaterThanOrEqual(length - 2)
    expect(idsOf(list.items)).toEqual(idsOf(rows.slice(0, list.items!.length)))
    await list.readTo(1000)
    expect(idsOf(list.items)).toEqual(idsOf(rows))
  })

  test('loads the other rows without gaps or repetitions', async () => {
    const list = await open()
    await list.readTo(1000)
    const left = idsOf(list.server.rows).filter((id) => id < newest)
    expect(idsOf(list.items).filter((id) => left.includes(id))).toEqual(left)
  })
})

const randomBelow = (seed: number) => (end: number) => {
  seed = (seed * 48271) % 2147483647
  return seed % end
}

/** Others remove rows only if totals are exact, because a list can't notice it otherwise. */
test.each<[string, (total: number, random: (end: number) => number) => number, boolean]>([
  ['exact', (total) => total, true],
  ['off by one at times', (total, random) => total - random(2), false],
  ['missing', () => 0, false],
  ['missing at times', (total, random) => total * random(2), false],
])(
  'shows each remaining row once while rows are added and removed and totals are %s',
  async (_what, reportTotal, othersRemove) => {
    for (let seed = 1; seed <= 300; seed++) {
      const random = randomBelow(seed)
      const list = reactive(new List()) as List
      const { server } = list
      server.remove(...idsOf(server.rows.slice(20 + random(50))))
      const all = idsOf(server.rows)
      const pick = (rows: Row[]) => rows[random(rows.length)]?.id ?? -1
      const happen = () => {
        const event = random(4)
        if (event === 0) server.add(1)
        if (event === 1 && list.items) list.finish(pick(list.items))
        if (event === 2 && othersRemove) server.remove(pick(server.rows))
      }
      const page = server.page.bind(server)
      server.page = (query) => ({ ...page(query), totalCount: reportTotal(server.rows.length, random) })
      for (let load = 0; load < 100 && list.pagingState.state === State.inactive; load++) {
        const moment = random(3)
        list.onTheWay = [{ there: happen }, { back: happen }, {}][moment]
        await list.loadList({ refresh: !load })
        if (moment === 2) happen()
      }
      const left = idsOf(server.rows).filter((id) => all.includes(id))
      const shown = idsOf(list.items)
      expect(new Set(shown).size, `seed ${seed}`).toBe(shown.length)
      expect(
        left.filter((id) => !shown.includes(id)),
        `seed ${seed}`,
      ).toEqual([])
    }
  },
)

const first = { list: new Server().rows.slice(0, 10), received: 10 }
describe('ends a list that gets no new rows, even if the server sends', () => {
  test.each<[string, (call: number, query: PageQuery) => ListPage<Row>]>([
    ['a total that shrinks', (call, query) => ({ ...new Server().page(query), totalCount: 40 - call * 12 })],
    [
      'a total that changes back and forth',
      (call, query) => ({ ...new Server().page(query), totalCount: call % 2 ? 28 : 40 }),
    ],
    ['sometimes no total, and always the same page', (call) => ({ ...first, totalCount: call % 2 ? 0 : 40 })],
    ['a total that grows, and always the same page', (call) => ({ ...first, totalCount: 1000 * (call + 1) })],
    ['two alternating cursors', (call) => ({ ...first, nextCursor: String((call % 2) + 1) })],
    ['removed rows', () => first],
  ])('%s', async (_what, respond) => {
    let calls = 0
    class SenselessList extends PagedListController<Row> {
      protected readonly key = 'id'
      protected async fetchPage(query: PageQuery) {
        if (calls > 199) throw new Error('endless requests')
        return respond(calls++, query)
      }
      finishFirst() {
        this.changeItems(this.items!.filter(({ id }) => id))
      }
    }
    const list = reactive(new SenselessList()) as SenselessList
    await list.loadList({ refresh: true })
    // A list that doesn't fill the screen keeps loading.
    while (list.pagingState.state === State.inactive) {
      list.finishFirst()
      await list.loadList()
    }
    expect([State.noMore, State.noMoreFirst]).toContain(list.pagingState.state)
  })
})
