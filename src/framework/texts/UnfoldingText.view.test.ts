import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import UnfoldingText from './UnfoldingText.vue'

const links = { more: '查看更多', less: '隐藏' }
const more = page.getByRole('button', { name: links.more })
const less = page.getByRole('button', { name: links.less })

test('folds a text of more than three lines, but no shorter one', async () => {
  const text = ref('请提前十分钟到场。')
  const place = show(() => h(UnfoldingText, { text: text.value, lines: 3, ...links }))
  const height = () => Math.round(place.offsetHeight / parseFloat(getComputedStyle(place).lineHeight))
  expect([height(), more.query()]).toEqual([1, null])

  text.value = '请提前十分钟到场。'.repeat(40)
  await expect.element(more).toBeVisible()
  expect(height()).toBe(3)
  const { bottom, right } = more.element().getBoundingClientRect()
  expect([Math.round(place.getBoundingClientRect().right - right), bottom]).toEqual([
    0,
    expect.closeTo(place.getBoundingClientRect().bottom, 0),
  ])

  await more.click()
  expect(height()).toBeGreaterThan(3)
  await less.click()
  expect(height()).toBe(3)
})

test('cuts a text between two characters', async () => {
  const place = show(() => h(UnfoldingText, { text: '🐱🐱🐱', length: 2, ...links }))
  expect(place.textContent).toBe('🐱🐱 … 查看更多')
  await more.click()
  expect(place.textContent).toContain('🐱🐱🐱')
  await expect.element(less).toBeVisible()
})
