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

test('resolves to the result of the page or its replacement, and to undefined when the user goes back', async () => {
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

test('opens a page directly above a lower one, which is notified only when the new page closes', async () => {
  const notified = vi.fn()
  const lower = pages.current!
  lower.onVisibleAgain(notified)
  const asked = pages.show({}).result
  const form = pages.open('/detail')
  const terms = pages.open('/detail?step=2')
  void pages.open('/myOrder', { above: lower })
  expect(names()).toEqual(['/tab', '/myOrder'])
  expect(await Promise.all([asked, terms])).toEqual([undefined, undefined])
  expect(notified).not.toHaveBeenCalled()
  pages.current!.close('paid')
  expect([await form, notified.mock.calls.length]).toEqual(['paid', 1])
})

test('keeps a page that was opened above a finished form meanwhile', () => {
  const lower = pages.current!
  void pages.open('/detail?step=1')
  void pages.open('/detail?step=2')
  const inPlaceOf = pages.current!
  void pages.open('/chat/group/manage')
  void pages.open('/myOrder', { above: lower, inPlaceOf })
  expect(names()).toEqual(['/tab', '/myOrder', '/chat/group/manage'])
})

test('doesn’t open a page in place of or above a closed one', async () => {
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

test('combines arguments and parameters into the input', () => {
  void pages.open('/detail?a=1', { parameters: { b: '二 &', c: null }, arguments: { d: 4 } })
  expect(pages.current!.input).toEqual({ a: '1', b: '二 &', c: '', d: 4 })
  expect(pages.current!.text('none')).toBe('')
})

test.each([
  ['/tab/', '/tab'],
  ['/tab/x', '/tab'],
  ['/chat/group/manage/x', '/chat/group/manage'],
  ['/chat/group/x', '/'],
])('opens %s with the page of %s', (name, path) => {
  void pages.open('/detail')
  const row = { path, page: vi.fn(page) }
  pages.install([row, ...rows.filter((other) => other.path !== path)], () => null)
  void pages.open(name)
  void pages.current!.view.load()
  expect(row.page).toHaveBeenCalled()
  expect(!!pages.rowOf(name)).toBe(name === '/tab/')
})

test('opens the login for a guarded page and hands it the page’s input', () => {
  isLoggedIn = false
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  void pages.open('/detail')
  void pages.open('/myOrder', { parameters: { type: 1 }, arguments: { a: 1 } })
  expect(names()).toEqual(['/tab', '/login'])
  expect(pages.current!.input).toEqual({ route: '/myOrder?type=1', arguments: { a: 1 } })
})

test('opens one page after a double tap', () => {
  void pages.open('/detail')
  void pages.open('/detail')
  void pages.open('/detail', { duplicates: true })
  expect(names()).toEqual(['/tab', '/detail', '/detail'])
})

test('notifies a page that is visible again, but not after a dialog', async () => {
  const notified = vi.fn()
  pages.current!.onVisibleAgain(notified)
  pages.show({}).close()
  expect(notified).not.toHaveBeenCalled()

  void pages.open('/detail')
  void pages.open('/myOrder')
  pages.backUntil((route) => route.path === '/tab')
  expect(notified).toHaveBeenCalledTimes(1)
  expect(names()).toEqual(['/tab'])
})

test('notifies a sheet when the page above it has closed', () => {
  const notified = vi.fn()
  pages.show({}).onVisibleAgain(notified)
  void pages.open('/detail')
  expect(notified).not.toHaveBeenCalled()
  pages.current!.close()
  expect(notified).toHaveBeenCalledTimes(1)
})

test('ignores calls of a closed page', () => {
  void pages.open('/detail')
  const gone = pages.current!
  gone.close()
  void pages.open('/myOrder')
  gone.close()
  void gone.replace('/login')
  expect(names()).toEqual(['/tab', '/myOrder'])
})

test('closes a page’s own dialogs with it, and no others', async () => {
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

test('calls `willPop` once for two back keys, and leaves the app from the first page', async () => {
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

test('closes guarded pages at a sign-out, and dialogs that may be about the user', () => {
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

test('keeps a pinned dialog above all pages but those that it opens, until it closes itself', async () => {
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
