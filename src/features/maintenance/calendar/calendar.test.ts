import { expect, test } from 'vitest'
import { markMaintenanceTasksChanged } from '@/framework/controllers/dataChanged'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { TaskCalendarController } from './TaskCalendarController'

const around = useBackend()
useTestPages('/maintenanceHome')

const path = '/maintenance/v2/assetUser/userCalendar'
const openCalendar = async () => (await openController(TaskCalendarController, '/maintenanceHome')).controller
const answer = (...orders: object[]) => around.backend.answer({ path, body: { code: 200, data: orders } })
const [day, laterDay] = ['2027-02-28', '2027-03-01']

test('selects a day once its tasks have loaded, and only the last of several', async () => {
  const calendar = await openCalendar()
  const today = calendar.selectedDay
  await around.backend.answer({ path, status: 500 })
  await calendar.selectDay(day)
  expect(calendar).toMatchObject({ selectedDay: today, requestedDay: today })

  await around.backend.answer({ path, delay: 200 })
  void calendar.selectDay(day)
  await calendar.selectDay(laterDay)
  await around.backend.idle()
  expect(calendar.selectedDay).toBe(laterDay)
})

test('shows tasks at their times, or at the current one, and hides those that end before they start', async () => {
  const calendar = await openCalendar()
  await answer(
    { name: '巡检', dueStartTime: `${day} 08:00`, dueEndTime: `${day} 09:30:00` },
    { name: '没有时间' },
    { name: '颠倒', dueStartTime: `${day} 10:00`, dueEndTime: `${day} 09:00` },
  )
  const before = new Date()
  await calendar.selectDay(day)
  const [patrol, untimed, ...others] = calendar.entries
  expect(patrol).toMatchObject({ start: new Date(2027, 1, 28, 8), end: new Date(2027, 1, 28, 9, 30) })
  expect(untimed.start.getTime()).toBeGreaterThanOrEqual(before.getTime())
  expect([untimed.end, others]).toEqual([untimed.start, []])
})

test('reloads after a task has changed', async () => {
  const calendar = await openCalendar()
  expect(calendar.entries).not.toEqual([])
  await answer()
  markMaintenanceTasksChanged()
  await expect.poll(() => calendar.entries).toEqual([])
})
