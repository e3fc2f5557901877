const jsonNumber = /^-?(0|[1-9]\d*)(\.\d+)?([eE][+-]?\d+)?$/

/** The number that the server sent, also where it arrived as its text; none for anything else. */
export function sentNumber(json: unknown): number | undefined {
  if (typeof json === 'number') return json
  const isNumber = typeof json === 'string' && jsonNumber.test(json) && String(Number(json)) !== json
  return isNumber ? Number(json) : undefined
}

export type JsonMap = Record<string, unknown>

export const isJsonMap = (json: unknown): json is JsonMap =>
  typeof json === 'object' && json !== null && !Array.isArray(json)

/** A text within a JSON object; "" when there is none. */
export function textIn(json: unknown, key: string) {
  const text = isJsonMap(json) ? json[key] : null
  return typeof text === 'string' ? text : ''
}
