import { beforeEach, expect, test, vi } from 'vitest'
import { shell } from '@/platform/shell'
import { PageStack } from './pageStack'
import type { RouteRow } from './routeTable'

const page = async () => ({ default: {} })
const rows: RouteRow[] = [
  { path: '/', page },
  { path: '/tab', page },
  { path: '/login', page: async () => ({ default: {} }), single: true },
  { path: '/myOrder', page, guarded: true },
  { path: '/detail', page },
  { path: '/chat/group/manage', page },
]

let pages: PageStack
let isLoggedIn: boolean
const names = () => pages.routes.map(({ name }) => name)

beforeEach(() => {
  vi.spyOn(shell, 'exit').mockResolvedValue()
  isLoggedIn = true
  pages = new PageStack()
  pages.install(rows, (row, { name, arguments: input }) =>
    row.guarded && !isLoggedIn ? { name: '/login', arguments: { route: name, arguments: input } } : null,
  )
  void pages.open('/tab')
})

test('a page gives its opener what it, or the one in its place, is closed with, and nothing when it is left', async () => {
  const closed = pages.open('/detail')
  pages.current!.close('done')
  const left = pages.open('/detail')
  await pages.back()
  const replaced = pages.open('/detail')
  void pages.current!.replace('/myOrder')
  expect(names()).toEqual(['/tab', '/myOrder'])
  pages.current!.close('bought')
  expect(await Promise.all([closed, left, replaced])).toEqual(['done', undefined, 'bought'])
})

test('a page opens right above a lower one, which hears only of the new page’s end', async () => {
  const hears = vi.fn()
  const lower = pages.current!
  lower.onVisibleAgain(hears)
  const asked = pages.show({}).result
  const form = pages.open('/detail')
  const terms = pages.open('/detail?step=2')
  void pages.open('/myOrder', { above: lower })
  expect(names()).toEqual(['/tab', '/myOrder'])
  expect(await Promise.all([asked, terms])).toEqual([undefined, undefined])
  expect(hears).not.toHaveBeenCalled()
  pages.current!.close('paid')
  expect([await form, hears.mock.calls.length]).toEqual(['paid', 1])
})

test('a page whose place has gone meanwhile doesn’t open', async () => {
  void pages.open('/detail')
  const left = pages.current!
  left.close()
  await Promise.all([
    left.replace('/myOrder'),
    pages.open('/myOrder', { inPlaceOf: left }),
    pages.open('/myOrder', { above: left }),
  ])
  expect(names()).toEqual(['/tab'])
})

test('a page reads its input from the arguments and from its name alike', () => {
  void pages.open('/detail?a=1', { parameters: { b: '二 &', c: null }, arguments: { d: 4 } })
  expect(pages.current!.input).toEqual({ a: '1', b: '二 &', c: '', d: 4 })
  expect(pages.current!.text('none')).toBe('')
})

test.each([
  ['/tab/', '/tab'],
  ['/tab/x', '/tab'],
  ['/chat/group/manage/x', '/chat/group/manage'],
  ['/chat/group/x', '/'],
])('%s leads to the page of %s', (name, path) => {
  void pages.open('/detail')
  const row = { path, page: vi.fn(page) }
  pages.install([row, ...rows.filter((other) => other.path !== path)], () => null)
  void pages.open(name)
  void pages.current!.view.load()
  expect(row.page).toHaveBeenCalled()
  expect(!!pages.rowOf(name)).toBe(name === '/tab/')
})

test('a guarded page waits behind the login, with all its input', () => {
  isLoggedIn = false
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  void pages.open('/detail')
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  expect(names()).toEqual(['/tab', '/login'])
  expect(pages.current!.input).toEqual({ route: '/myOrder?type=1', arguments: { a: 1 } })
})

test('a double tap opens one page', () => {
  void pages.open('/detail')
  void pages.open('/detail')
  void pages.open('/detail', { duplicates: true })
  expect(names()).toEqual(['/tab', '/detail', '/detail'])
})

test('a page hears when it is visible again, but not of dialogs', async () => {
  const hears = vi.fn()
  pages.current!.onVisibleAgain(hears)
  pages.show({}).close()
  expect(hears).not.toHaveBeenCalled()

  void pages.open('/detail')
  void pages.open('/myOrder')
  pages.backUntil((route) => route.path === '/tab')
  expect(hears).toHaveBeenCalledTimes(1)
  expect(names()).toEqual(['/tab'])
})

test('a sheet hears when the page above it has gone', () => {
  const hears = vi.fn()
  pages.show({}).onVisibleAgain(hears)
  void pages.open('/detail')
  expect(hears).not.toHaveBeenCalled()
  pages.current!.close()
  expect(hears).toHaveBeenCalledTimes(1)
})

test('a page that has gone closes and replaces nothing', () => {
  void pages.open('/detail')
  const gone = pages.current!
  gone.close()
  void pages.open('/myOrder')
  gone.close()
  void gone.replace('/login')
  expect(names()).toEqual(['/tab', '/myOrder'])
})

test('a page takes the dialogs over it along, and only those', async () => {
  const own = [pages.show({}), pages.show({})]
  void pages.current!.replace('/detail')
  const closing = pages.current!
  own.push(pages.show({}))
  void pages.open('/myOrder')
  const other = pages.show({})
  closing.close('done')
  expect(pages.routes.map(({ name, view }) => name || view.kind)).toEqual(['/myOrder', 'overlay'])
  expect(await Promise.all(own.map(({ result }) => result))).toEqual([undefined, undefined, undefined])
  expect(other.isOpen).toBe(true)
})

test('the back key asks the topmost once, and leaves the app from the first page', async () => {
  void pages.open('/detail')
  let answer = (_leaves: boolean) => {}
  const asked = vi.fn(() => new Promise<boolean>((resolve) => (answer = resolve)))
  pages.current!.willPop = asked
  const first = pages.back()
  await pages.back()
  answer(false)
  await first
  expect([asked.mock.calls.length, names()]).toEqual([1, ['/tab', '/detail']])

  pages.current!.willPop = undefined
  await pages.back()
  await pages.back()
  expect(shell.exit).toHaveBeenCalledTimes(1)
})

test('a sign-out closes the pages that need a user, and the dialogs that may be about the user', () => {
  void pages.open('/detail')
  pages.show({})
  void pages.open('/myOrder')
  const update = pages.show({})
  update.isIndependent = true
  pages.closeGuarded()
  expect(pages.routes.map(({ name, isIndependent }) => isIndependent || name)).toEqual([
    '/tab',
    '/detail',
    true,
  ])
})

test('a pinned dialog stays above everything but what it opens itself, until it closes itself', async () => {
  void pages.open('/detail')
  const question = pages.show({})
  question.isPinned = true
  void pages.open('/detail?document', { above: question })
  const document = pages.current!
  void pages.open('/myOrder')
  expect(names()).toEqual(['/tab', '/detail', '/myOrder', '', '/detail?document'])
  document.close()
  pages.show({})

  pages.closeGuarded()
  pages.backUntil((route) => route.path === '/tab')
  expect(names()).toEqual(['/tab', ''])
  question.close('read')
  expect([names(), await question.result]).toEqual([['/tab'], 'read'])
})
