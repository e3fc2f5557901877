import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ListPage, PageQuery } from '@/data/paging'
import { QVScrollViewState as State } from '../enums'
import { PagedListController } from './PagedListController'

interface Row {
  id: string | null
}
type Page = Row[] | null | Error

const rows = (from: number, count = 10): Row[] =>
  Array.from({ length: count }, (_, index) => ({ id: String(from + index) }))

/** A list whose pages the test hands over one by one. */
class List extends PagedListController<Row> {
  protected readonly key = 'id'
  override filter = 'all'
  readonly asked: PageQuery[] = []
  readonly answers: ((page: Page) => void)[] = []
  mayLoad = true
  lastKnown: Row[] = []

  protected override beforeLoad = async () => this.mayLoad

  protected override query() {
    return { filter: this.filter }
  }

  protected fetchPage(query: PageQuery) {
    this.asked.push(query)
    const answer = new Promise<ListPage<Row> | null>((resolve, reject) =>
      this.answers.push((page) =>
        page instanceof Error ? reject(page) : resolve(page && { list: page, received: page.length }),
      ),
    )
    return this.overLastKnown(async () => this.lastKnown, answer)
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
  get pagesAsked() {
    return this.asked.map(({ currentPage }) => currentPage)
  }
}

const settle = () => new Promise((resolve) => setTimeout(resolve))
const ids = (page: Row[]) => page.map(({ id }) => id)

let list: List
const make = () => reactive(new List()) as List
beforeEach(() => {
  list = make()
})

async function answer(load: Promise<unknown>, page: Page) {
  await settle()
  list.answers.at(-1)!(page)
  await load
}
const load = (page: Page, options = {}) => answer(list.loadList(options), page)
const refresh = (page: Page) => load(page, { refresh: true })

test.each([
  ['nothing', [], State.noResult, 1],
  ['null', null, State.noResult, 1],
  ['a short page', rows(0, 1), State.noMoreFirst, 1],
  ['a full page', rows(0), State.inactive, 2],
  ['an error', new Error(), State.error, 1],
])('a first load that gives %s', async (_what, page, state, next) => {
  const loading = refresh(page)
  expect(list.state).toBe(State.initializing)
  await loading
  expect([list.state, list.pagingState.page]).toEqual([state, next])
})

test('pages are added until there is no more', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await load([])
  expect([list.state, list.items?.length]).toEqual([State.noMore, 20])
  await list.loadList()
  expect(list.pagesAsked).toEqual([1, 2, 3])
})

test('a next page that fails is asked for again', async () => {
  await refresh(rows(0))
  await load(new Error())
  expect([list.state, list.items?.length]).toEqual([State.loadError, 10])
  await load(rows(10, 1))
  expect(list.pagesAsked).toEqual([1, 2, 2])
  expect(list.items).toHaveLength(11)
})

test('after items have gone, the next page leaves out no item and repeats none', async () => {
  const all = rows(0, 25)
  await refresh(all.slice(0, 10))
  await load(all.slice(10, 20))
  const gone = ['3', '4', '15']
  list.remove(...gone)
  const left = all.filter(({ id }) => !gone.includes(id!))
  await load(new Error())
  await load(left.slice(10, 20))
  await load(left.slice(20))
  expect([list.ids, list.pagesAsked, list.state]).toEqual([ids(left), [1, 2, 2, 2, 3], State.noMore])
})

test('what newer items push onto the next page shows once, and rows without a key all show', async () => {
  await refresh(rows(100))
  await load([...rows(107, 3), ...rows(110, 5), { id: null }, { id: null }])
  expect(list.ids).toEqual([...ids(rows(100, 15)), null, null])
})

test('a page that brings nothing new ends the list', async () => {
  await refresh(rows(0))
  await load(rows(0))
  expect([list.state, list.items?.length]).toEqual([State.noMore, 10])
})

test('a refresh that fails leaves the list as it was', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await refresh(new Error())
  expect([list.state, list.pagingState.page, list.items?.length]).toEqual([State.inactive, 3, 20])
})

test('a silent refresh asks for as much as is shown, and the list goes on after it', async () => {
  await refresh(rows(0))
  await load(rows(10))
  await load(rows(0, 20), { silent: true, refresh: true })
  expect(list.asked.at(-1)).toMatchObject({ currentPage: 1, numPerPage: 20 })
  expect([list.state, list.pagingState.page]).toEqual([State.inactive, 3])
})

test('another filter begins with its first page, and no rows of the former one stand under it', async () => {
  await refresh(rows(0))
  await load(rows(10))
  const choosing = list.choose('new')
  expect([list.items, list.state]).toEqual([null, State.initializing])
  await answer(choosing, new Error())
  expect([list.ids, list.state]).toEqual([[], State.error])
  await refresh(rows(20))
  expect(list.asked.at(-1)).toEqual({ currentPage: 1, numPerPage: 10, query: { filter: 'new' } })

  const older = list.choose('a')
  await settle()
  await answer(list.choose('b'), rows(50))
  list.answers.at(-2)!(rows(70))
  await older
  expect([list.filter, list.ids]).toEqual(['b', ids(rows(50))])
})

test('once a refresh has started, an older load has nothing more to say', async () => {
  await refresh(rows(0))
  const older = list.loadList()
  await settle()
  const newer = list.loadList({ refresh: true })
  await settle()
  list.answers[2](rows(7, 1))
  await newer
  list.answers[1](rows(10))
  await older
  expect([list.ids, list.state]).toEqual([['7'], State.noMoreFirst])
})

test('the last known page shows while the first load goes on, and counts as none', async () => {
  list.lastKnown = rows(1, 2)
  const loading = list.loadList({ refresh: true })
  await settle()
  expect([list.ids, list.state]).toEqual([['1', '2'], State.silentRefreshing])
  list.answers[0](new Error())
  await loading
  await load(rows(3, 1))
  expect([list.ids, list.pagesAsked]).toEqual([['3'], [1, 1]])
})

test('a load that may not start puts the former state back', async () => {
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

test('after a sign-out nothing of the user is left, not even what was on its way', async () => {
  await refresh(rows(0))
  const loading = list.loadList()
  await settle()
  list.onUserLogout()
  list.answers[1](rows(10))
  await loading
  expect([list.items, list.state]).toEqual([null, State.inactive])
})
