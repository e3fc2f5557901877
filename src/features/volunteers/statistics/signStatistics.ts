import { isJsonMap, sentNumber } from '@/data/json'
import { anyList, list } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import type { Day } from '@/framework/calendar/calendarMonths'
import { VolunteerSignDay } from '../signRecords'

const service = '/v2/volunteer/participation/business'
const complete = 0

const readMarkColors = (json: unknown): Record<Day, string> =>
  Object.fromEntries(
    anyList
      .read(json)
      .filter(isJsonMap)
      .filter(({ date }) => typeof date === 'string')
      .map(({ date, state }) => [
        date,
        sentNumber(state) === complete ? 'var(--color-done)' : 'var(--color-accent)',
      ]),
  )

/** `dateMonth` is written as "2026-12". */
export const fetchSignStatistics = (dateMonth: string) =>
  apiPost(`${service}/querySignStatistics`, { data: { dateMonth }, read: readMarkColors })

export const fetchSignStatisticsDetail = (dateMonthDay: Day) =>
  apiPost(`${service}/querySignStatisticsDetail`, {
    data: { dateMonthDay },
    read: (json) => (Array.isArray(json) ? list(VolunteerSignDay).read(json) : []),
  })
