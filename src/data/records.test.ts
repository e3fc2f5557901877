import { expect, test } from 'vitest'
import { decodeJson } from './decodeJson'
import {
  amount,
  any,
  asListT,
  asT,
  id,
  lenient,
  list,
  listOrNone,
  map,
  readFrom,
  readOnly,
  real,
  record,
  required,
  text,
  truth,
  whole,
} from './records'

test('keeps every digit of a decoded number', () => {
  expect(decodeJson('[5, 5.0, 12.50, 1780000000000000123, 0.1, -3]')).toEqual([
    5,
    '5.0',
    '12.50',
    '1780000000000000123',
    0.1,
    -3,
  ])
})

const failed = Symbol('failed')
const read = (rule: { read(json: unknown): unknown }, json: string) => {
  try {
    return rule.read(decodeJson(json))
  } catch {
    return failed
  }
}

test.each([
  [text, '"a"', 'a'],
  [text, '5', failed],
  [whole, '5', 5],
  [whole, '5.0', 5],
  [whole, '"5"', failed],
  [whole, '5.5', failed],
  [real, '5', 5],
  [real, '12.50', 12.5],
  [real, '"5"', failed],
  [truth, 'true', true],
  [truth, '1', failed],
  [id, '1780000000000000123', '1780000000000000123'],
  [id, '1024', '1024'],
  [amount, '10', 10],
  [amount, '10.0', '10.0'],
  [amount, '"10"', failed],
  [text, 'null', null],
  [required(text), 'null', failed],
  [list(text), 'null', []],
  [list(text), '["a", 1]', failed],
  [listOrNone(whole), 'null', null],
  [listOrNone(whole), '[1, 2]', [1, 2]],
  [any, '{"a": 1}', { a: 1 }],
])('reads a strict %o from %s', (rule, json, expected) => {
  expect(read(rule, json)).toEqual(expected)
})

test.each([
  [text, '5', '5'],
  [text, '5.0', '5.0'],
  [text, 'true', 'true'],
  [whole, '"12"', 12],
  [whole, '"12.5"', null],
  [whole, '""', null],
  [real, '"12.5"', 12.5],
  [real, '"abc"', null],
  [truth, '"1"', true],
  [truth, '0', false],
  [truth, '"yes"', false],
  [truth, '"true"', true],
  [map, '"{\\"a\\": 1}"', { a: 1 }],
  [map, '[1]', null],
  [text, 'null', null],
])('reads a lenient %o from %s', (rule, json, expected) => {
  expect(asT(rule as typeof text, decodeJson(json))).toEqual(expected)
})

test('skips nulls in a lenient list and fails on an unreadable item', () => {
  expect(asListT(whole, [null, '1', 2])).toEqual([1, 2])
  expect(asListT(whole, { a: 1 })).toBeNull()
  expect(() => asListT(whole, ['1', 'x'])).toThrow()
})

const Coupon = record({ title: text, price: amount, labels: listOrNone(text) })
const Order = record({
  orderNo: id,
  coupon: Coupon,
  count: lenient(whole),
  level: readOnly(text),
  tags: list(text),
})

test('writes a record back as it was read', () => {
  const json = { orderNo: '1', coupon: { title: 'a', price: 9.9, labels: null }, count: 2, tags: ['b'] }
  const order = Order.fromJson({ ...json, level: 'gold', unknown: 1 })
  expect(order.level).toBe('gold')
  expect(Order.toJson(order)).toEqual(json)
  expect(JSON.parse(JSON.stringify([order]))).toEqual([json])
  expect(JSON.stringify(Coupon.fromJson({ price: '10.0' }))).toBe('{"title":null,"price":10,"labels":null}')
})

test('writes every key of a new record', () => {
  expect(Order.toJson(Order.make({ count: 1 }))).toEqual({ orderNo: null, coupon: null, count: 1, tags: [] })
  expect(Order.fromJson({})).toEqual(Order.make())
})

test('writes a field that is read from another key under its own key', () => {
  const Visit = record({ zone: any, zoneInfo: readFrom('zone', record({ name: text })) })
  const zone = { name: 'a', tags: 'b' }
  expect(Visit.toJson(Visit.fromJson({ zone }))).toEqual({ zone, zoneInfo: { name: 'a' } })
})

test('fails on an unreadable nested record and names its field', () => {
  expect(() => Order.fromJson({ coupon: 'a' })).toThrow(/coupon/)
  expect(() => Order.fromJson({ coupon: { title: 1 } })).toThrow(/coupon: title/)
})
