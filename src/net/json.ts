import { parse } from 'lossless-json'

/**
 * Decodes JSON without losing digits: a number that JavaScript would print differently (5.0, or one of 19
 * digits) arrives as its text. The record rules turn it into what a field asks for.
 */
export const decodeJson = (text: string): unknown =>
  parse(text, undefined, { parseNumber: exactNumber, onDuplicateKey: ({ newValue }) => newValue })

const exactNumber = (text: string) => (String(Number(text)) === text ? Number(text) : text)

const jsonNumber = /^-?\d+(\.\d+)?([eE][+-]?\d+)?$/

/** The number that the server sent, also where it arrived as its text; none for anything else. */
export function sentNumber(json: unknown): number | undefined {
  if (typeof json === 'number') return json
  const isNumber = typeof json === 'string' && jsonNumber.test(json) && String(Number(json)) !== json
  return isNumber ? Number(json) : undefined
}

export type JsonMap = Record<string, unknown>

export const isJsonMap = (json: unknown): json is JsonMap =>
  typeof json === 'object' && json !== null && !Array.isArray(json)
