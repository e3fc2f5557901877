import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import NumberStepper from './NumberStepper.vue'

const plus = page.getByRole('button', { name: '增加' })
const minus = page.getByRole('button', { name: '减少' })

function showStepper(start: number, limits: object, onRowTap = vi.fn()) {
  const count = ref(start)
  show(() =>
    h('div', { onClick: onRowTap, style: 'padding: 40px' }, [
      h(NumberStepper, {
        ...limits,
        modelValue: count.value,
        'onUpdate:modelValue': (now: number) => (count.value = now),
      }),
    ]),
  )
  return count
}

test('counts every tap within its limits', async () => {
  const count = showStepper(1, { max: 3 })
  await expect.element(minus).toBeDisabled()
  await plus.click()
  await plus.click()
  expect(count.value).toBe(3)
  await expect.element(plus).toBeDisabled()
  await minus.click()
  await expect.element(page.getByRole('status')).toHaveTextContent('2')
})

test('shows only the plus at 0, and the 0 if the maximum is 0', async () => {
  const count = showStepper(0, { min: 0 })
  expect(minus.query()).toBeNull()
  await plus.click()
  await minus.click()
  expect([count.value, minus.query()]).toEqual([0, null])

  showStepper(0, { min: 0, max: 0 })
  await expect.element(page.getByRole('status')).toHaveTextContent('0')
})

test('takes taps beside its small buttons and passes none to the row', async () => {
  const onRowTap = vi.fn()
  const count = showStepper(2, { max: 3 }, onRowTap)
  const { x, y, width, height } = plus.element().getBoundingClientRect()
  const reach = (22 * width) / 24 - 1
  const tap = (right: number, down: number) =>
    (document.elementFromPoint(x + width / 2 + right, y + height / 2 + down) as HTMLElement).click()
  tap(reach, -reach)
  expect(count.value).toBe(3)
  await expect.element(plus).toBeDisabled()
  tap(-reach, reach)
  expect([count.value, onRowTap.mock.calls.length]).toEqual([3, 0])
})
