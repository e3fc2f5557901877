import { expect, onTestFinished, test, vi } from 'vitest'
import { pagedData } from './paging'
import { id, record } from './records'
import { isOnline } from '@/net/connectivity'
import {
  formatDate,
  formatServerTime,
  parseDate,
  parseDouble,
  parseIntOrNull,
  toDateTime,
  toMoment,
} from './values'

test.each(['Asia/Shanghai', 'Asia/Tokyo', 'America/New_York'])(
  'the server gets a moment in China’s time from a phone in %s',
  (zone) => {
    vi.stubEnv('TZ', zone)
    onTestFinished(() => void vi.unstubAllEnvs())
    expect(formatServerTime(new Date('2027-01-01T16:30Z'), 'yyyy-MM-dd HH:mm')).toBe('2027-01-02 00:30')
  },
)

test('dates are written in local time', () => {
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
])('the time in “%s”', (text, date) => {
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
])('the time that a server means by %j', (json, date) => {
  expect(toDateTime(json)).toEqual(date)
})

test.each([1709618850, '1709618850000', '2024-03-05 14:07:30'])('%j is a moment in China', (json) => {
  expect(toMoment(json)).toEqual(new Date('2024-03-05T14:07:30+08:00'))
})

test.each([
  [' 12.5 ', 12.5, 12],
  ['1e3', 1000, 1000],
  ['-3.5', -3.5, -3],
  ['', null, null],
  ['abc', null, null],
])('the number in “%s”', (text, number, whole) => {
  expect([parseDouble(text), parseIntOrNull(text)]).toEqual([number, whole])
})

test('any connection but none is online', () => {
  expect([isOnline([]), isOnline(['none']), isOnline(['none', 'vpn']), isOnline(['other'])]).toEqual([
    false,
    false,
    true,
    true,
  ])
})

test('neither a page’s totals nor a row that can’t be read fail it', () => {
  const read = pagedData(record({ id }))
  expect(read({ totalCount: '10', pageSize: '10.0', list: [{ id: 'a' }] })).toEqual({
    totalCount: 10,
    pageSize: 10,
    currPage: 0,
    totalPage: 0,
    received: 1,
    list: [{ id: 'a' }],
  })
  expect(read(null).list).toEqual([])
  expect(() => read({ list: ['?'] })).toThrow()
  expect(read({ list: [{ id: 'a' }, { id: {} }, { id: 'b' }] })).toMatchObject({
    received: 3,
    list: [{ id: 'a' }, { id: 'b' }],
  })
})
