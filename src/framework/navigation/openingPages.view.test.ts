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
