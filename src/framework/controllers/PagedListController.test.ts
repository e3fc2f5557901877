import { beforeEach, expect, test } from 'vitest'
import { QVScrollViewState as State } from '../enums'
import { PagedListController } from './PagedListController'

type Page = number[] | null | Error

/** A list whose pages the test hands over one by one. */
class List extends PagedListController<number> {
  readonly asked: number[] = []
  readonly answers: ((page: Page) => void)[] = []
  mayLoad = true

  cached: number[] = []

  protected override beforeLoad = async () => this.mayLoad

  protected fetchPage() {
    this.asked.push(this.pagingState.page)
    this.showCached(this.cached)
    return new Promise<number[] | null>((resolve, reject) =>
      this.answers.push((page) => (page instanceof Error ? reject(page) : resolve(page))),
    )
  }

  remove(...gone: number[]) {
    this.changeItems(this.items!.filter((item) => !gone.includes(item)))
  }

  get state() {
    return this.pagingState.state
  }
}

const full = Array.from({ length: 10 }, (_, index) => index)
const settle = () => new Promise((resolve) => setTimeout(resolve))

let list: List
beforeEach(() => {
  list = new List()
})

async function load(page: Page, options = {}) {
  const load = list.loadList(options)
  await settle()
  list.answers.at(-1)!(page)
  await load
}
const refresh = (page: Page) => load(page, { refresh: true })

test.each([
  ['nothing', [], State.noResult, 1],
  ['null', null, State.noResult, 1],
  ['a short page', [1], State.noMoreFirst, 1],
  ['a full page', full, State.inactive, 2],
  ['an error', new Error(), State.error, 1],
])('a first load that gives %s', async (_what, page, state, next) => {
  const loading = refresh(page)
  expect(list.state).toBe(State.initializing)
  await loading
  expect([list.state, list.pagingState.page]).toEqual([state, next])
})

test('pages are added until there is no more', async () => {
  await refresh(full)
  await load(full)
  await load([])
  expect([list.state, list.items?.length]).toEqual([State.noMore, 20])
  await list.loadList()
  expect(list.asked).toEqual([1, 2, 3])
})

test('a next page that fails is asked for again', async () => {
  await refresh(full)
  await load(new Error())
  expect([list.state, list.items?.length]).toEqual([State.loadError, 10])
  await load([1])
  expect(list.asked).toEqual([1, 2, 2])
  expect(list.items).toHaveLength(11)
})

test('after items have gone, the next page leaves out no item and repeats none', async () => {
  const all = Array.from({ length: 25 }, (_, index) => index)
  await refresh(all.slice(0, 10))
  await load(all.slice(10, 20))
  list.remove(3, 4, 15)
  const left = all.filter((item) => ![3, 4, 15].includes(item))
  await load(new Error())
  await load(left.slice(10, 20))
  await load(left.slice(20))
  expect([list.items, list.asked, list.state]).toEqual([left, [1, 2, 2, 2, 3], State.noMore])
})

test('a refresh that fails leaves the list as it was', async () => {
  await refresh(full)
  await load(full)
  await refresh(new Error())
  expect([list.state, list.pagingState.page, list.items?.length]).toEqual([State.inactive, 3, 20])
})

test('a cursor that has ended ends the list, also after a full page', async () => {
  const loading = list.loadList({ refresh: true })
  await settle()
  list.pagingState.cursor = '-1'
  list.answers[0](full)
  await loading
  expect(list.state).toBe(State.noMore)
})

test('once a refresh has started, an older load has nothing more to say', async () => {
  await refresh(full)
  const older = list.loadList()
  await settle()
  const newer = list.loadList({ refresh: true })
  await settle()
  list.answers[2]([7])
  await newer
  list.answers[1](full)
  await older
  expect([list.items, list.state]).toEqual([[7], State.noMoreFirst])
})

test('a cached first page shows while the first load goes on, and counts as none', async () => {
  list.cached = [1, 2]
  const loading = list.loadList({ refresh: true })
  await settle()
  expect([list.items, list.state]).toEqual([[1, 2], State.silentRefreshing])
  list.answers[0](new Error())
  await loading
  await load([3])
  expect([list.items, list.asked]).toEqual([[3], [1, 1]])
})

test('a load that may not start puts the former state back', async () => {
  await refresh(full)
  list.mayLoad = false
  await list.loadList({ refresh: true })
  expect([list.state, list.pagingState.page]).toEqual([State.inactive, 2])
  list = new List()
  list.mayLoad = false
  await list.loadList({ refresh: true })
  await list.loadList({ refresh: true })
  expect(list.state).toBe(State.initializing)
})

test('after a sign-out nothing of the user is left, not even what was on its way', async () => {
  await refresh(full)
  const loading = list.loadList()
  await settle()
  list.onUserLogout()
  list.answers[1](full)
  await loading
  expect([list.items, list.state]).toEqual([null, State.inactive])
})
