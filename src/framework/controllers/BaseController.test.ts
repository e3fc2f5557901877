import { beforeEach, expect, test, vi } from 'vitest'
import { record, text } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { overlay } from '../overlays/overlay'
import { useBackend } from '@/net/testBackend'
import { QVLoadingStatus } from '../enums'
import { BaseController, type Ask } from './BaseController'
import { markAddressesChanged, type Marker } from './dataChanged'
import { tellOfLogout } from './liveControllers'
import { standOnPage, useTestPages } from './testPages'

const around = useBackend()
useTestPages()
const Answer = record({ value: text })
const get = (path: string) => apiPost(path, { data: {}, read: Answer })
const answer = (path: string, value: string, delay = 0, times = 1) =>
  around.backend.answer({ path, delay, times, body: { code: 200, data: { value } } })
const isAsked = (path: string, times = 1) =>
  vi.waitFor(async () => expect(await around.backend.requests(path)).toHaveLength(times))
const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time))

class Page extends BaseController {
  value: string | null = null
  protected override async load(_ask: Ask) {
    this.value = (await get('/a')).value
  }
  protected override watches(): Marker[] {
    return ['addresses']
  }
}
class PageInTwoSteps extends Page {
  protected override async load(ask: Ask) {
    await get('/first')
    this.value = (await ask(() => get('/a'))).value
  }
}

beforeEach(() => answer('/first', 'any', 0, 2))

test.each([Page, PageInTwoSteps])('%o: a load in place of a hanging one has the last word', async (Kind) => {
  const page = standOnPage(new Kind())
  await answer('/a', 'old', 300)
  const older = page.loadAndMarkCompleted()
  await isAsked('/a')
  await answer('/a', 'new')
  await page.loadAndMarkCompleted()
  await older
  await wait(350)
  expect([page.value, page.loadingStatus, overlay.shown]).toEqual(['new', QVLoadingStatus.completed, null])
})

test('what couldn’t be loaded loads again when its page is seen again', async () => {
  const page = standOnPage(new Page())
  await around.backend.answer({ path: '/a', status: 500 })
  await page.loadAndMarkCompleted()
  expect(page.loadingStatus).toBe(QVLoadingStatus.failed)
  await answer('/a', 'new')
  page.onPageVisibleAgain()
  await expect.poll(() => page.value).toBe('new')
})

test('a page that was left shows no error over the next one', async () => {
  const page = standOnPage(new Page())
  await around.backend.answer({ path: '/a', delay: 400, status: 500 })
  const load = page.loadAndMarkCompleted()
  await isAsked('/a')
  page.endQuestions()
  await load
  await wait(450)
  expect(overlay.shown).toBeNull()
})

test('a sign-out ends what was asked for the former user, and a page for guests asks anew', async () => {
  const page = standOnPage(new Page())
  await answer('/a', 'of the former user', 400)
  void page.loadAndMarkCompleted()
  await isAsked('/a')
  await answer('/a', 'for everybody')
  tellOfLogout()
  await isAsked('/a', 2)
  await wait(450)
  expect(page.value).toBe('for everybody')
})

test('an answer that can’t be read is a failure that the user is told of', async () => {
  const page = standOnPage(new Page())
  await around.backend.answer({ path: '/a', body: { code: 200, data: { value: 5 } } })
  await page.loadAndMarkCompleted()
  expect([page.loadingStatus, overlay.shown?.text]).toEqual([QVLoadingStatus.failed, '数据解析错误！'])
})

test('a change elsewhere reloads the page in view at once, and a covered one when it is seen again', async () => {
  await answer('/a', 'any', 0, 9)
  const below = standOnPage(new Page())
  const above = standOnPage(new Page())
  await Promise.all([below, above].map((page) => page.loadAndMarkCompleted()))
  markAddressesChanged()
  await isAsked('/a', 3)
  below.onPageVisibleAgain()
  below.onPageVisibleAgain()
  above.onPageVisibleAgain()
  await isAsked('/a', 4)
  await wait(50)
  await isAsked('/a', 4)
})
