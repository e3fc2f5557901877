import { expect, test } from 'vitest'
import { overlay } from '@/net/overlay'
import { asSent, withDecimal, withoutZeros, withTwoDecimals } from './amounts'
import { hexColor } from './hexColor'
import { formatDecimalInput, formatEditorInput } from './inputFormatters'

test.each([
  [10, '10.0', '10', '10.00', '10'],
  ['10.0', '10.0', '10', '10.00', '10.0'],
  ['12.50', '12.5', '12.5', '12.50', '12.5'],
  [1.005, '1.005', '1.005', '1.01', '1.005'],
  [
    '9007199254740993.0',
    '9007199254740993.0',
    '9007199254740993',
    '9007199254740993.00',
    '9007199254740993.0',
  ],
  [null, '', '', '', ''],
])('the amount %s in every way it is written', (amount, ...written) => {
  expect([withDecimal, withoutZeros, withTwoDecimals, asSent].map((write) => write(amount))).toEqual(written)
})

test.each([
  ['212121', 1, '#212121ff'],
  ['#212121', 0.5, '#21212180'],
  ['0xFF212121', 0.5, '#212121ff'],
  ['xyz', 1, '#000000ff'],
])('the colour %s at %f', (text, opacity, color) => {
  expect(hexColor(text, opacity)).toBe(color)
})

test.each([
  ['.5', '0.'],
  ['05', '0'],
  ['00', 'old'],
  ['0.05', '0.05'],
  ['12,5', '12.5'],
  ['1.23', '1.23'],
  ['1.234', 'old'],
  ['1.2.3', 'old'],
  ['1.00', 'old'],
  ['1.50', '1.50'],
  ['abc', 'old'],
  ['', ''],
])('the amount typed as “%s” becomes “%s”', (typed, taken) => {
  expect(formatDecimalInput('old', typed)).toBe(taken)
})

const at = (text: string, start: number, end = start) => ({ text, start, end })

test('a first backspace selects a topic, a second deletes it', () => {
  const old = at('你好 #春天 来了', 6)
  const selected = formatEditorInput(old, at('你好 #春 来了', 5))
  expect(selected).toEqual(at('你好 #春天 来了', 3, 6))
  expect(formatEditorInput(selected, at('你好  来了', 3))).toEqual(at('你好  来了', 3))
})

test('a topic takes 15 Chinese characters or 30 others', () => {
  const typed = (tag: string) => formatEditorInput(at('#', 1), at(`#${tag}`, tag.length + 1)).text
  expect(typed('春'.repeat(15))).toHaveLength(16)
  expect(typed('a'.repeat(30))).toHaveLength(31)
  expect(typed('春'.repeat(16))).toBe('#')
  expect(overlay.shown?.text).toBe('话题最多只可输入30个字符')
})
