import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../loadingStates'
import { PagedListController } from './PagedListController'

interface Row {
  id: string | null
}
type Page = Row[] | null | Error

const rows = (from: number, count = 10): Row[] =>
  Array.from({ length: count }, (_, index) => ({ id: String(from + index) }))

class List extends PagedListController<Row> {
  protected readonly key = 'id'
  override filter = 'all'
  readonly requests: PageQuery[] = []
  readonly responses: ((page: Page) => void)[] = []
  mayLoad = true
  cached: Row[] = []

  protected override beforeLoad = async () => this.mayLoad

  protected override query() {
    return { filter: this.filter }
  }

  protected fetchPage(query: PageQuery) {
    this.requests.push(query)
    const response = new Promise<ListPage<Row> | null>((resolve, reject) =>
      this.responses.push((page) =>
        page instanceof Error ? reject(page) : resolve(page && { list: page, received: page.length }),
      ),
    )
    return this.withCachedRows(async () => this.cached, response)
  }

  remove(...gone: string[]) {
    this.changeItems(this.items!.filter(({ id }) => !gone.includes(id!)))
  }

  get state() {
    return this.pagingState.state
  }
  get ids() {
    return this.items?.map(({ id }) => id)
  }
  get requestedPages() {
    return this.requests.map(({ currentPage }) => currentPage)
  }
}

const settle = () => new Promise((resolve) => setTimeout(resolve))
const ids = (page: Row[]) => page.map(({ id }) => id)

let list: List
const make = () => reactive(new List()) as List
beforeEach(() => {
  list = make()
})

async function respond(load: Promise<unknown>, page: Page) {
  await settle()
  list.responses.at(-1)!(page)
  await load
}
const load = (page: Page, options = {}) => respond(list.loadList(options), page)
const refresh = (page: Page) => load(page, { refresh: true })

test.each([
  ['nothing', [], State.noResult, 1],
  ['null', null, State.noResult, 1],
  ['a short page', rows(0, 1), State.noMoreFirst, 1],
  ['a full page', rows(0), State.inactive, 2],
  ['an error', new Error(), State.error, 1],
])('sets the state after a first load that returns %s', async (_what, page, state, next) => {
  const loading = refresh(page)
  expect(list.state).toBe(State.initializing)
  await loading
  expect([list.state, list.pagingState.page]).toEqual([state, next])
})

test('appends pages until the list ends', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await load([])
  expect([list.state, list.items?.length]).toEqual([State.noMore, 20])
  await list.loadList()
  expect(list.requestedPages).toEqual([1, 2, 3])
})

test('requests a failed page again', async () => {
  await refresh(rows(0))
  await load(new Error())
  expect([list.state, list.items?.length]).toEqual([State.loadError, 10])
  await load(rows(10, 1))
  expect(list.requestedPages).toEqual([1, 2, 2])
  expect(list.items).toHaveLength(11)
})

test('skips and repeats no rows after a removal', async () => {
  const all = rows(0, 25)
  await refresh(all.slice(0, 10))
  await load(all.slice(10, 20))
  const gone = ['3', '4', '15']
  list.remove(...gone)
  const left = all.filter(({ id }) => !gone.includes(id!))
  await load(new Error())
  await load(left.slice(10, 20))
  await load(left.slice(20))
  expect([list.ids, list.requestedPages, list.state]).toEqual([ids(left), [1, 2, 2, 2, 3], State.noMore])
})

test('shows rows once that new ones have pushed onto the next page, and all rows without a key', async () => {
  await refresh(rows(100))
  await load([...rows(107, 3), ...rows(110, 5), { id: null }, { id: null }])
  expect(list.ids).toEqual([...ids(rows(100, 15)), null, null])
})

test('ends the list after a page without new rows', async () => {
  await refresh(rows(0))
  await load(rows(0))
  expect([list.state, list.items?.length]).toEqual([State.noMore, 10])
})

test('keeps the list after a failed refresh', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await refresh(new Error())
  expect([list.state, list.pagingState.page, list.items?.length]).toEqual([State.inactive, 3, 20])
})

test('requests as many rows as are shown in a silent refresh, and continues after them', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await load(rows(0, 20), { silent: true, refresh: true })
  expect(list.requests.at(-1)).toMatchObject({ currentPage: 1, numPerPage: 20 })
  expect([list.state, list.pagingState.page]).toEqual([State.inactive, 3])
})

test('starts a new filter with its first page and without the old rows', async () => {
  await refresh(rows(0))
  await load(rows(10))
  const choosing = list.choose('new')
  expect([list.items, list.state]).toEqual([null, State.initializing])
  await respond(choosing, new Error())
  expect([list.ids, list.state]).toEqual([[], State.error])
  await refresh(rows(20))
  expect(list.requests.at(-1)).toEqual({ currentPage: 1, numPerPage: 10, query: { filter: 'new' } })

  const older = list.choose('a')
  await settle()
  await respond(list.choose('b'), rows(50))
  list.responses.at(-2)!(rows(70))
  await older
  expect([list.filter, list.ids]).toEqual(['b', ids(rows(50))])
})

test('ignores the response of a load that a refresh has replaced', async () => {
  await refresh(rows(0))
  const older = list.loadList()
  await settle()
  const newer = list.loadList({ refresh: true })
  await settle()
  list.responses[2](rows(7, 1))
  await newer
  list.responses[1](rows(10))
  await older
  expect([list.ids, list.state]).toEqual([['7'], State.noMoreFirst])
})

test('shows cached rows during the first load, which don’t count as a page', async () => {
  list.cached = rows(1, 2)
  const loading = list.loadList({ refresh: true })
  await settle()
  expect([list.ids, list.state]).toEqual([['1', '2'], State.silentRefreshing])
  list.responses[0](new Error())
  await loading
  await load(rows(3, 1))
  expect([list.ids, list.requestedPages]).toEqual([['3'], [1, 1]])
})

test('restores the state after a cancelled load', async () => {
  await refresh(rows(0))
  list.mayLoad = false
  await list.loadList({ refresh: true })
  expect([list.state, list.pagingState.page]).toEqual([State.inactive, 2])
  list = make()
  list.mayLoad = false
  await list.loadList({ refresh: true })
  await list.loadList({ refresh: true })
  expect(list.state).toBe(State.initializing)
})

test('clears the list at a sign-out and ignores late responses', async () => {
  await refresh(rows(0))
  const loading = list.loadList()
  await settle()
  list.onUserLogout()
  list.responses[1](rows(10))
  await loading
  expect([list.items, list.state]).toEqual([null, State.inactive])
})

test('loads again after a failure once the phone is online', async () => {
  void list.loadAndMarkCompleted()
  await settle()
  list.responses[0](new Error('offline'))
  await settle()
  list.onOnlineAgain()
  await settle()
  expect(list.requests).toHaveLength(2)
})
