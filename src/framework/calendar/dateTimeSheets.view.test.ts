import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { formatDate } from '@/data/dates'
import { wait } from '../timing/wait'
import { showOnPage } from '../views/testViews'
import { pickDateTime } from './pickDateTime'
import { showDateTimeRangeSheet } from './showDateTimeRangeSheet'
import { toasts } from '../overlays/testToasts'

const button = (name: string) => page.getByRole('button', { name, exact: true })
const written = (dates?: Date[]) => dates?.map((date) => formatDate(date, 'MM-dd HH:mm'))

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 2, 5, 10, 58) }))
afterEach(() => void vi.useRealTimers())

test('selects the last day of a shorter month', async () => {
  showOnPage()
  const range = { earliest: new Date(2026, 0, 1), latest: new Date(2028, 0, 1) }
  const time = pickDateTime({ ...range, title: '开始时间', start: new Date(2026, 0, 31, 9, 30) })
  await button('02月').click()
  await expect.element(button('29日')).not.toBeInTheDocument()
  await button('确认').click()
  expect(await time).toEqual(new Date(2026, 1, 28, 9, 30))
})

test('picks a start and an end, and refuses a start in the past and an end before the start', async () => {
  showOnPage()
  const times = showDateTimeRangeSheet({ start: new Date(2026, 2, 1) })
  /** Taps a button until it has an effect, because wheels turn slowly on a slow machine. */
  const go = (name: string, leadsTo: () => unknown) =>
    expect
      .poll(async () => {
        await wait(600)
        if (!leadsTo()) await button(name).click()
        return leadsTo()
      })
      .toBeTruthy()
  const isSaid = (text: string) => () => toasts.includes(text)
  const isThere = (text: string) => () => page.getByText(text).query()
  await expect.element(button('下一步')).toBeVisible()
  await button('10').first().click()
  await go('下一步', isSaid('开始时间必须大于当前时间'))
  await button('12').first().click()
  await go('下一步', isThere('请选择结束时间'))

  await button('11').last().click()
  await go('完成', isSaid('结束时间必须大于开始时间'))
  await button('14').last().click()
  await go('完成', () => !isThere('请选择结束时间')())
  expect(written(await times)).toEqual(['03-05 12:00', '03-05 14:00'])
})

function spin(option: Locator) {
  const target = option.element()
  const touchAt = (clientY: number) => [new Touch({ identifier: 0, target, clientX: 0, clientY })]
  const send = (type: string, touches: Touch[]) =>
    target.dispatchEvent(new TouchEvent(type, { touches, bubbles: true, cancelable: true }))
  send('touchstart', touchAt(200))
  send('touchmove', touchAt(100))
  send('touchend', [])
}

test('takes the time that a wheel is still turning to', async () => {
  showOnPage()
  const times = showDateTimeRangeSheet({})
  await expect.element(button('下一步')).toBeVisible()
  spin(button('11'))
  await button('下一步').click()
  spin(button('00').last())
  await button('完成').click()
  expect(written(await times)).toEqual(['03-05 23:00', '03-06 00:55'])
})

test('proposes an end an hour after the start, however far the start was turned before', async () => {
  showOnPage()
  const times = showDateTimeRangeSheet({})
  for (const option of ['03月07日 周六', '03月06日 周五', '09']) {
    await button(option).first().click()
    await wait(600)
  }
  await button('下一步').click()
  await button('完成').click()
  expect(written(await times)).toEqual(['03-06 09:00', '03-06 10:00'])
})

test('proposes another end when only the start is changed after a step back', async () => {
  showOnPage()
  const times = showDateTimeRangeSheet({})
  await button('03月07日 周六').first().click()
  await button('下一步').click()
  await button('上一步').click()
  await button('03月06日 周五').first().click()
  await button('下一步').click()
  await button('完成').click()
  expect(written(await times)).toEqual(['03-06 11:00', '03-06 12:00'])
})
