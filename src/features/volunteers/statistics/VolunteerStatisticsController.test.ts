import { afterEach, expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { VolunteerStatisticsController } from './VolunteerStatisticsController'

const picked = vi.hoisted(() => ({ month: new Date() }))
vi.mock('@/framework/overlays/pickDate', () => ({ pickDate: async () => picked.month }))

const around = useBackend()
useTestPages('/volunteerStatistics')
const service = '/v2/volunteer/participation/business'
const month = `${service}/querySignStatistics`
const day = `${service}/querySignStatisticsDetail`
const answer = (path: string, data: unknown) => around.backend.answer({ path, body: { code: 200, data } })

afterEach(() => void vi.useRealTimers())

async function openOn(date: Date) {
  vi.useFakeTimers({ toFake: ['Date'], now: date })
  return (await openController(VolunteerStatisticsController, '/volunteerStatistics')).controller
}

test('marks the days with records, by whether they are complete', async () => {
  await answer(month, [
    { date: '2026-10-01', state: 0 },
    { date: '2026-10-02', state: 0 },
    { date: '2026-10-02', state: 1 },
    { date: '2026-10-03', state: '0' },
    { date: null, state: 0 },
  ])
  const statistics = await openOn(new Date(2026, 9, 31))
  expect(statistics.markColors).toEqual({
    '2026-10-01': 'var(--color-done)',
    '2026-10-02': 'var(--color-accent)',
    '2026-10-03': 'var(--color-accent)',
  })

  await answer(month, null)
  picked.month = new Date(2026, 8)
  await statistics.pickMonth()
  expect([statistics.days.at(-1), statistics.day]).toEqual(['2026-09-30', '2026-10-01'])
  expect(Object.keys(statistics.markColors)).toHaveLength(3)
  const asked = [...(await around.backend.requests(month)), ...(await around.backend.requests(day))]
  expect(asked.map(({ body }) => Object.values(body as object)[0])).toEqual([
    '2026-10',
    '2026-09',
    '2026-10-31',
    '2026-10-01',
  ])
})

test('keeps the shown day and its records if another month or day fails to load', async () => {
  await answer(day, [{ projectId: 1, signIn: { workPeriod: '08:56' } }])
  const statistics = await openOn(new Date(2026, 9, 12))
  const shown = () => [statistics.day, statistics.projects?.[0]?.signIn?.workPeriod]

  await around.backend.answer({ path: day, status: 500 })
  await expect(statistics.chooseDay('2026-10-13')).rejects.toThrow()
  expect(shown()).toEqual(['2026-10-12', '08:56'])

  await answer(month, { no: 'list' })
  picked.month = new Date(2026, 8)
  await statistics.pickMonth()
  expect(shown()).toEqual(['2026-10-12', '08:56'])

  await statistics.chooseDay('2026-10-13')
  expect(shown()).toEqual(['2026-10-13', undefined])
})
