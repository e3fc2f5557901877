import { beforeEach, expect, test } from 'vitest'
import { record, text } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { quietly } from '@/net/requestDefaults'
import { toasts } from '../overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { QVLoadingStatus } from '../loadingStates'
import { BaseController, type Ask } from './BaseController'
import { markAddressesChanged, type Marker } from './dataChanged'
import { notifyLogout } from './liveControllers'
import { attachToPage, useTestPages } from './testPages'

const around = useBackend()
useTestPages()
const Response = record({ value: text })
const get = (path: string) => apiPost(path, { data: {}, read: Response })
const respond = (path: string, value: string, delay = 0, times = 1) =>
  around.backend.answer({ path, delay, times, body: { code: 200, data: { value } } })
const requested = (path: string, times = 1) =>
  expect.poll(() => around.backend.requests(path)).toHaveLength(times)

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

beforeEach(() => respond('/first', 'any', 0, 2))

test.each([Page, PageInTwoSteps])(
  '%o: shows the newest load, not an older one that finishes later',
  async (Kind) => {
    const page = attachToPage(new Kind())
    await respond('/a', 'old', 300)
    const older = page.loadAndMarkCompleted()
    await requested('/a')
    await respond('/a', 'new')
    await page.loadAndMarkCompleted()
    await older
    await around.backend.idle()
    expect([page.value, page.loadingStatus, toasts]).toEqual(['new', QVLoadingStatus.completed, []])
  },
)

test('retries a failed load when the page is visible again', async () => {
  const page = attachToPage(new Page())
  await around.backend.answer({ path: '/a', status: 500 })
  await page.loadAndMarkCompleted()
  expect(page.loadingStatus).toBe(QVLoadingStatus.failed)
  await respond('/a', 'new')
  page.onPageVisibleAgain()
  await expect.poll(() => page.value).toBe('new')
})

test('shows no failures of a quiet load, also after its first request', async () => {
  const page = attachToPage(new PageInTwoSteps())
  await around.backend.answer({ path: '/a', status: 500 })
  await quietly(() => page.loadAndMarkCompleted())
  expect([page.loadingStatus, toasts]).toEqual([QVLoadingStatus.failed, []])
})

test('shows no error of a page that has closed', async () => {
  const page = attachToPage(new Page())
  await around.backend.answer({ path: '/a', delay: 400, status: 500 })
  const load = page.loadAndMarkCompleted()
  await requested('/a')
  page.abortRequests()
  await load
  await around.backend.idle()
  expect(toasts).toEqual([])
})

test('drops the user’s responses at a sign-out and reloads a page for guests', async () => {
  const page = attachToPage(new Page())
  await respond('/a', 'of the user', 400)
  void page.loadAndMarkCompleted()
  await requested('/a')
  await respond('/a', 'for guests')
  notifyLogout()
  await requested('/a', 2)
  await around.backend.idle()
  expect(page.value).toBe('for guests')
})

test('shows an unreadable response as an error', async () => {
  const page = attachToPage(new Page())
  await around.backend.answer({ path: '/a', body: { code: 200, data: { value: 5 } } })
  await page.loadAndMarkCompleted()
  expect([page.loadingStatus, toasts.at(-1)]).toEqual([QVLoadingStatus.failed, '数据解析错误！'])
})

test('reloads the visible page after a change, and a covered one when it is visible again', async () => {
  await respond('/a', 'any', 0, 9)
  const below = attachToPage(new Page())
  const above = attachToPage(new Page())
  await Promise.all([below, above].map((page) => page.loadAndMarkCompleted()))
  markAddressesChanged()
  await requested('/a', 3)
  below.onPageVisibleAgain()
  below.onPageVisibleAgain()
  above.onPageVisibleAgain()
  await requested('/a', 4)
  await around.backend.idle()
  await requested('/a', 4)
})
