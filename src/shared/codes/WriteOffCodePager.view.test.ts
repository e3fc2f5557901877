import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import WriteOffCodePager from './WriteOffCodePager.vue'

const first = 'R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'
const last = 'R0lGODlhAQABAIAAAP///wAAACwAAAAAAQABAAACAkQBADs='

test.each([[[]], [['']]])('shows nothing for the codes %j', (codes) => {
  expect(show(() => h(WriteOffCodePager, { codes })).textContent).toBe('')
})

test('shows a single code with its caption and without arrows', async () => {
  show(() => h(WriteOffCodePager, { codes: ['a'], caption: '自提码：1' }))
  await expect.element(page.getByText('自提码：1')).toBeVisible()
  expect(page.getByRole('button').elements()).toHaveLength(0)
})

test('pages through several codes', async () => {
  const place = show(() => h(WriteOffCodePager, { codes: [first, '', last] }))
  const code = () => place.querySelector('img')?.getAttribute('src') ?? ''
  const [back, next] = [
    page.getByRole('button', { name: '上一张' }),
    page.getByRole('button', { name: '下一张' }),
  ]
  await expect.element(page.getByText('您当前有3张码待核销，点击券码右侧切换。')).toBeVisible()
  await expect.element(back).toBeDisabled()
  await next.click()
  await next.click()
  await expect.element(next).toBeDisabled()
  expect(code()).toContain(last)
  await back.click()
  await back.click()
  expect(code()).toContain(first)
})
