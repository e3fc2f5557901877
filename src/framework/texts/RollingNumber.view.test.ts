import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import RollingNumber from './RollingNumber.vue'
import { show } from '../views/testViews'

test.each([
  { value: 1234.5, fractionDigits: 2, suffix: ' 元', label: '1234.50 元' },
  { value: '-0.004', fractionDigits: 2, label: '0.00' },
  { value: '-1.15', fractionDigits: 2, label: '-1.15' },
  { value: 7, wholeDigits: 2, label: '07' },
])('shows $value as "$label"', async ({ label, ...props }) => {
  show(() => h(RollingNumber, props))
  await expect.element(page.getByRole('img', { name: label })).toBeVisible()
})
