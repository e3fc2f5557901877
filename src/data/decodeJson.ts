/** Numbers that JavaScript may print differently: all but short integers. */
const number =
  /((?:^|[[:,])\s*)(?!\d{1,15}[,\]}])(-?(?:0|[1-9]\d*)(?:\.\d+)?(?:[eE][+-]?\d+)?)(?=\s*(?:[,\]}]|$))/g
const textOrNumber = new RegExp(String.raw`"[^"\\]*(?:\\.[^"\\]*)*"|${number.source}`, 'g')

/**
 * Parses JSON without losing digits: a number that JavaScript would print differently, such as 5.0 or one of
 * 19 digits, becomes a string.
 */
export function decodeJson(text: string): unknown {
  try {
    return JSON.parse(text.replace(number, exact))
  } catch {
    // A string contained something like `:5,`, and the added quotes broke it. Skipping strings is several times slower.
    return JSON.parse(text.replace(textOrNumber, exact))
  }
}

/** Like `JSON.stringify`, but writes a BigInt as a number with all its digits. */
export const encodeJson = (value: unknown) =>
  JSON.stringify(value, (_, held: unknown) => (typeof held === 'bigint' ? `\0${held}` : held)).replace(
    /"\\u0000(-?\d+)"/g,
    '$1',
  )

const exact = (found: string, before?: string, number?: string) =>
  number === undefined || String(Number(number)) === number ? found : `${before}"${number}"`

export const isSameJson = (one: unknown, other: unknown) => encodeJson(one) === encodeJson(other)
