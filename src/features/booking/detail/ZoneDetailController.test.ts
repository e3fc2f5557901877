import { beforeEach, expect, test } from 'vitest'
import { changedAt, markPaidListsStale, now } from '@/framework/controllers/dataChanged'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { ZoneDetailController } from './ZoneDetailController'

const around = useBackend()
useTestPages('/zoneDetail', '/zoneForm', '/zoneDiscuss')
const sessionsPath = '/v2/zone/sessionCheckList'

/** Venue 3 costs 19.9 per hour. One of tomorrow's evening sessions is negotiable. */
let detail: ZoneDetailController
let tomorrow: string
let later: string
beforeEach(async () => {
  detail = (await openController(ZoneDetailController, '/zoneDetail', { arguments: { zoneId: '3' } }))
    .controller
  ;[, tomorrow, , later] = detail.businessDays.map(({ date }) => date!)
})

const freeHours = () => detail.sessions!.filter(({ canBook, duration }) => canBook && duration === 1)
const pick = (count: number) => freeHours().slice(0, count).forEach(detail.toggleSession, detail)
const chosen = () => detail.selectedSessions.map(({ sessionId }) => sessionId)

test('adds up the prices exactly and passes the selected sessions to the form', async () => {
  await detail.chooseDay(later)
  pick(4)
  detail.toggleSession(detail.selectedSessions[1])
  expect([detail.selectedSessions.length, detail.total]).toEqual([3, 59.7])
  void detail.proceed()
  const { path, input } = pages.current!
  expect([path, input]).toMatchObject(['/zoneForm', { zoneId: '3', zonePrice: '19.9', date: later }])
  expect(JSON.parse(String(input.session)).map(({ sessionId }: never) => sessionId)).toEqual(chosen())
})

test('opens the negotiation for a booked session, which can’t be selected along with free ones', async () => {
  await detail.chooseDay(tomorrow)
  const evening = detail.sessions!.find(({ showConfer }) => showConfer)!
  detail.toggleSession(evening)
  pick(1)
  expect([chosen(), toasts.at(-1)]).toEqual([[evening.sessionId], '不能同时选择普通预定和商议预定哦'])
  void detail.proceed()
  expect(pages.current).toMatchObject({
    path: '/zoneDiscuss',
    input: {
      zoneId: '3',
      sessionId: evening.sessionId,
      bookedDailyId: evening.bookedDailyId,
      date: tomorrow,
    },
  })
})

test('clears the selection on another day and ignores late responses', async () => {
  await detail.chooseDay(later)
  pick(2)
  await around.backend.answer({ path: sessionsPath, delay: 150 })
  void detail.chooseDay(tomorrow)
  expect([detail.sessions, chosen()]).toEqual([null, []])
  await detail.chooseDay(later)
  await around.backend.idle()
  expect(detail.sessions!.every(({ dailyId }) => dailyId!.includes(later))).toBe(true)
})

test('deselects sessions that were taken meanwhile, and keeps all if reloading fails', async () => {
  await detail.chooseDay(later)
  pick(2)
  const [gone, left] = chosen()
  const data = detail.sessions!.map((session) => ({ ...session, canBook: session.sessionId !== gone }))
  await around.backend.answer({ path: sessionsPath, body: { code: 200, data } })
  await detail.loadAndMarkCompleted()
  expect(chosen()).toEqual([left])

  await around.backend.answer({ path: sessionsPath, status: 500 })
  await detail.loadAndMarkCompleted()
  expect([detail.haveSessionsFailed, chosen()]).toEqual([false, [left]])
})

test('ignores days without a date', async () => {
  const data = [
    { date: null, sessionDetails: [] },
    { date: later, sessionDetails: [{}] },
  ]
  await around.backend.answer({ path: '/v2/zone/business/daily/list', body: { code: 200, data } })
  const { controller } = await openController(ZoneDetailController, '/zoneDetail', {
    arguments: { zoneId: '3' },
  })
  expect(controller.chosenDate).toBe(later)
})

test('loads sessions again after a failure', async () => {
  await around.backend.answer({ path: sessionsPath, status: 500 })
  await detail.chooseDay(later)
  expect([detail.sessions, detail.haveSessionsFailed]).toEqual([null, true])
  await detail.chooseDay(later)
  expect([detail.sessions?.length, detail.haveSessionsFailed]).toEqual([9, false])
})

test('keeps the selection when reloading, but clears it after an order', async () => {
  await detail.chooseDay(later)
  pick(2)
  const before = chosen()
  await detail.loadAndMarkCompleted()
  expect([detail.chosenDate, chosen()]).toEqual([later, before])

  const loaded = (await around.backend.requests(sessionsPath)).length
  changedAt.absence = now()
  detail.reloadIfStale()
  await expect.poll(() => around.backend.requests(sessionsPath)).toHaveLength(loaded + 1)
  await around.backend.idle()
  expect(chosen()).toEqual(before)

  markPaidListsStale()
  detail.reloadIfStale()
  expect([detail.sessions, chosen()]).toEqual([null, []])
  await expect.poll(() => detail.sessions?.length).toBe(9)
  const asked = (await around.backend.requests(sessionsPath)).length
  detail.reloadIfStale()
  expect(await around.backend.requests(sessionsPath)).toHaveLength(asked)
})

test('opens on the day chosen in the list, or on the first day with hours', async () => {
  const opened = async (date: string) =>
    (await openController(ZoneDetailController, '/zoneDetail', { arguments: { zoneId: '3', date } }))
      .controller.chosenDate
  expect([await opened(later), await opened('2020-01-01')]).toEqual([later, detail.businessDays[0].date])
})
