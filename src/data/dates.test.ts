import { expect, onTestFinished, test, vi } from 'vitest'
import { formatDate, formatServerTime, parseDate, toDateTime, parseServerTime } from './dates'

test.each(['Asia/Shanghai', 'Asia/Tokyo', 'America/New_York'])(
  'writes a time for the server in China’s time zone on a phone in %s',
  (zone) => {
    vi.stubEnv('TZ', zone)
    onTestFinished(() => void vi.unstubAllEnvs())
    expect(formatServerTime(new Date('2027-01-01T16:30Z'), 'yyyy-MM-dd HH:mm')).toBe('2027-01-02 00:30')
  },
)

test('formats dates in local time', () => {
  const date = new Date(2024, 2, 5, 14, 7)
  expect(formatDate(date)).toBe('2024-03-05')
  expect(formatDate(date, 'EEE MM.dd HH:mm')).toBe('周二 03.05 14:07')
})

test.each([
  ['2024-03-05', new Date(2024, 2, 5)],
  ['2024-03-05 14:07:30', new Date(2024, 2, 5, 14, 7, 30)],
  ['2024-03-05T14:07:30+08:00', new Date(Date.UTC(2024, 2, 5, 6, 7, 30))],
  ['2024-13-05', null],
  ['', null],
])('parses the date “%s”', (text, date) => {
  expect(parseDate(text)).toEqual(date)
})

test.each([
  [1700000000, new Date(1700000000_000)],
  ['1700000000', new Date(1700000000_000)],
  [1700000000000, new Date(1700000000_000)],
  ['2024-03-05T14:07', new Date(2024, 2, 5, 14, 7)],
  ['12345', null],
  ['abc 5', null],
  ['', null],
  [null, null],
])('converts %j from the server to a local time', (json, date) => {
  expect(toDateTime(json)).toEqual(date)
})

test.each([1709618850, '1709618850000', '2024-03-05 14:07:30'])(
  'reads %j as a time in China’s time zone',
  (json) => {
    expect(parseServerTime(json)).toEqual(new Date('2024-03-05T14:07:30+08:00'))
  },
)
