import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, nextTick } from 'vue'
import DetailSkeleton from '../page/DetailSkeleton.vue'
import PageScaffold from '../page/PageScaffold.vue'
import { QVLoadingStatus } from '../loadingStates'
import { wait } from '../timing/wait'
import { showOnPage } from '../views/testViews'
import { pages } from './pageStack'

const picture = `${location.origin}/api/picture/800x400-pond`

test('shows a page in the same frame once its code has been loaded', async () => {
  showOnPage()
  const detail = async () => {
    await wait(50)
    return { default: () => h('h1', '羽毛球场') }
  }
  pages.install([{ path: '/detail', page: detail }], () => null)
  void pages.open('/detail')
  await nextTick()
  expect(document.querySelector('h1')).toBeNull()
  await expect.element(page.getByRole('heading')).toBeInTheDocument()
  pages.current!.close()
  await expect.element(page.getByRole('heading')).not.toBeInTheDocument()
  void pages.open('/detail')
  await nextTick()
  expect(document.querySelector('h1')!.textContent).toBe('羽毛球场')
})

test('shows the tapped card’s picture and title while a page loads', async () => {
  showOnPage()
  const controller = { loadingStatus: QVLoadingStatus.loading, loadAndMarkCompleted: async () => {} }
  const detail = () => h(PageScaffold, { controller }, { loading: () => h(DetailSkeleton) })
  pages.install([{ path: '/detail', page: async () => ({ default: detail }) }], () => null)
  void pages.open('/detail', { preview: { picture, title: '羽毛球场' } })
  await expect.element(page.getByRole('heading', { name: '羽毛球场' })).toBeInTheDocument()
  expect(document.querySelector('main img')!.getAttribute('src')).toBe(picture)
})

test('ignores taps as long as a page slides in', async () => {
  showOnPage()
  const view = () => h('button', { class: 'h-full w-full' }, '申请退款')
  pages.install([{ path: '/detail', page: async () => ({ default: view }) }], () => null)
  void pages.open('/detail')
  await expect.element(page.getByRole('button')).toBeInTheDocument()

  const tapped: (string | undefined)[] = []
  void pages.open('/detail', { duplicates: true })
  await nextTick()
  while (document.querySelector('.route-enter-active')) {
    tapped.push(document.elementFromPoint(innerWidth - 5, 5)?.tagName)
    await new Promise(requestAnimationFrame)
  }
  expect(tapped).toContain('SECTION')
  expect(tapped).not.toContain('BUTTON')
  await page.getByRole('button').click()
})

test('closes a page for each quick tap on the back arrow', async () => {
  showOnPage()
  const back = () => pages.current!.close()
  const view = () => h('button', { class: 'h-full w-full', ariaLabel: '返回', onClick: back })
  pages.install([{ path: '/detail', page: async () => ({ default: view }) }], () => null)
  for (let count = 0; count < 3; count++) void pages.open('/detail', { duplicates: true })
  await expect.poll(() => document.querySelector('.route-enter-active, .settling:not(.covered)')).toBeNull()

  for (let taps = 0; taps < 3; taps++) {
    ;(document.elementFromPoint(innerWidth / 2, 5) as HTMLElement).click()
    await nextTick()
  }
  expect(pages.routes).toHaveLength(1)
})
