/*
 * Opens option and selection sheets on a test page, leaves them by a tap, by going back or by
 * dragging, and checks what their promises resolve to. The promise is kept first and awaited only
 * after the taps, because it stays pending while the sheet is open.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { pages } from '../navigation/pageStack'
import { showOnPage } from '../views/testViews'
import { showOptionSheet } from './showOptionSheet'
import { showSelectionSheet } from './showSelectionSheet'

const row = (name: string) => page.getByText(name, { exact: true })

test('returns the tapped option, or undefined after going back', async () => {
  showOnPage()
  const options = [
    { label: '编辑', code: '1' },
    { label: '删除', code: '2' },
  ]
  const chosen = showOptionSheet(options)
  await row('删除').click()
  // The very object that was passed in comes back, not a copy.
  expect(await chosen).toBe(options[1])

  const left = showOptionSheet(options)
  await expect.element(row('编辑')).toBeVisible()
  void pages.back()
  expect(await left).toBeUndefined()
})

// Starting with index 3, the taps add 2, 0 and 1, and the second tap on 甲 takes 0 away again,
// which leaves [3, 2, 1]. With a single choice 丁 replaces 乙. Confirming without a tap gives an
// empty list, not undefined.
test.each([
  { multiple: true, selected: [3], taps: ['丙', '甲', '乙', '甲'], chosen: [3, 2, 1] },
  { multiple: false, selected: undefined, taps: ['乙', '丁'], chosen: [3] },
  { multiple: false, selected: undefined, taps: [], chosen: [] },
])('returns $chosen after taps on $taps', async ({ taps, chosen, ...settings }) => {
  showOnPage()
  const result = showSelectionSheet(['甲', '乙', '丙', '丁'], settings)
  for (const name of taps) await row(name).click()
  await row('确定').click()
  expect(await result).toEqual(chosen)
})

test('closes a sheet that is dragged down far enough', async () => {
  showOnPage()
  const result = showSelectionSheet(['甲'])
  const panel = page.getByRole('dialog')
  await expect.element(panel).toBeVisible()
  // The drag starts only when nothing is settling any more, so that the panel doesn't move under
  // the pointer.
  await expect.poll(() => document.querySelector('.settling')).toBeNull()
  await userEvent.dragAndDrop(panel, panel, {
    sourcePosition: { x: 50, y: 5 },
    targetPosition: { x: 50, y: 250 },
  })
  expect(await result).toBeUndefined()
})
