import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h } from 'vue'
import { pages } from '../navigation/pageStack'
import { showOnPage } from '../views/testViews'
import DismissibleFrame from './DismissibleFrame.vue'

test('returns after a short drag, which is no tap, and closes after a long one', async () => {
  const tap = vi.fn()
  showOnPage().style.cssText = 'position: relative; height: 700px'
  const frame = pages.show(() =>
    h(DismissibleFrame, () => h('button', { onClick: tap, style: 'width: 100%; height: 100%' }, '播放')),
  )
  const button = page.getByRole('button', { name: '播放' })
  await expect.element(button).toBeVisible()
  const drag = (y: number) =>
    userEvent.dragAndDrop(button, button, {
      sourcePosition: { x: 100, y: 300 },
      targetPosition: { x: 120, y },
    })

  await drag(250)
  expect([frame.isOpen, tap.mock.calls.length]).toEqual([true, 0])
  await userEvent.click(button)
  expect(tap).toHaveBeenCalledOnce()
  await drag(100)
  expect(frame.isOpen).toBe(false)
})
