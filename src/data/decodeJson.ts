/** A number where a value can stand, unless it is whole and short: JavaScript may print it differently. */
const number =
  /((?:^|[[:,])\s*)(?!\d{1,15}[,\]}])(-?(?:0|[1-9]\d*)(?:\.\d+)?(?:[eE][+-]?\d+)?)(?=\s*(?:[,\]}]|$))/g
const textOrNumber = new RegExp(String.raw`"[^"\\]*(?:\\.[^"\\]*)*"|${number.source}`, 'g')

/**
 * Decodes JSON without losing digits: a number that JavaScript would print differently (5.0, or one of 19
 * digits) arrives as its text. The record rules turn it into what a field asks for.
 */
export function decodeJson(text: string): unknown {
  try {
    return JSON.parse(text.replace(number, exact))
  } catch {
    // Quotes put into a text end it before a digit, which is no JSON. Leaving texts out takes several times as long.
    return JSON.parse(text.replace(textOrNumber, exact))
  }
}

/** Writes JSON; a BigInt is a number there with all its digits. */
export const encodeJson = (value: unknown) =>
  JSON.stringify(value, (_, held: unknown) => (typeof held === 'bigint' ? `\0${held}` : held)).replace(
    /"\\u0000(-?\d+)"/g,
    '$1',
  )

const exact = (found: string, before?: string, number?: string) =>
  number === undefined || String(Number(number)) === number ? found : `${before}"${number}"`

/** Whether two values would be sent alike. The order of keys counts. */
export const isSameJson = (one: unknown, other: unknown) => encodeJson(one) === encodeJson(other)
