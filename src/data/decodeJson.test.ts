import { parse } from 'lossless-json'
import { expect, test } from 'vitest'
import { decodeJson, encodeJson } from './decodeJson'

const parseSlowly = (text: string) =>
  parse(text, undefined, {
    parseNumber: (number) => (String(Number(number)) === number ? Number(number) : number),
    onDuplicateKey: ({ newValue }) => newValue,
  })

const outcome = (decode: (text: string) => unknown, text: string) => {
  try {
    return { text, value: decode(text) }
  } catch {
    return { text, error: 'no JSON' }
  }
}

const numbers = [
  ...[
    '0',
    '-0',
    '-0.0',
    '7',
    '-7',
    '5.0',
    '0.10',
    '12.5',
    '-113.94567',
    '1780000000000000123',
    '1e3',
    '1E+21',
  ],
  ...['1e+21', '1e-7', '0.0000001', '1e400', '999999999999999', '9007199254740993', '0.1234567890123456789'],
  ...['01', '01.0', '1.', '.5', '+1', '-', '1e', '5.0.0', '0x10', 'NaN'],
]
const places = [
  ...['#', ' # ', '[#]', '[#,#]', '[ #\n,\t# ]', '{"a":#}', '{"a" : # , "b":[#]}', '{"a":#,"a":[#]}'],
  ...[
    '"#"',
    '[",#,"]',
    '["[#]",#]',
    '["\\",#,\\"",#]',
    '["\\\\",#,":#,"]',
    '{":#,":"\\u0022:#,"}',
    '{"__proto__":#}',
  ],
  ...['{#:1}', '{"a":1,#}', '[#', '[#,]', '[# #]', '["a"#]', '[#"a"]', '[",#,]', '["\\",#,]', "[',#,']"],
]

test.each(places)('reads every number in %s exactly', (place) => {
  for (const number of numbers) {
    const text = place.replaceAll('#', number)
    expect(outcome(decodeJson, text)).toEqual(outcome(parseSlowly, text))
  }
})

test('reads a long text that contains numbers', () => {
  const long = ',5.0,\\"'.repeat(1e5)
  expect(decodeJson(`["${long}",5.0]`)).toEqual([long.replaceAll('\\', ''), '5.0'])
})

test('writes a BigInt with all its digits and leaves strings alone', () => {
  const text = '{"ids":[1780000000000000123,7],"text":"12\\"3","id":"1780000000000000123"}'
  expect(encodeJson({ ids: [1780000000000000123n, 7], text: '12"3', id: '1780000000000000123' })).toBe(text)
})
