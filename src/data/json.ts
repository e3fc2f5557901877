const jsonNumber = /^-?(0|[1-9]\d*)(\.\d+)?([eE][+-]?\d+)?$/

/** The number that the server sent, even if `decodeJson` has kept it as a string. Undefined for other values. */
export function sentNumber(json: unknown): number | undefined {
  if (typeof json === 'number') return json
  const isNumber = typeof json === 'string' && jsonNumber.test(json) && String(Number(json)) !== json
  return isNumber ? Number(json) : undefined
}

export type JsonMap = Record<string, unknown>

export const isJsonMap = (json: unknown): json is JsonMap =>
  typeof json === 'object' && json !== null && !Array.isArray(json)

export function textIn(json: unknown, key: string) {
  const text = isJsonMap(json) ? json[key] : null
  return typeof text === 'string' ? text : ''
}
