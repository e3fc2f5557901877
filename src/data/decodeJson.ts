import { parse } from 'lossless-json'

/**
 * Decodes JSON without losing digits: a number that JavaScript would print differently (5.0, or one of 19
 * digits) arrives as its text. The record rules turn it into what a field asks for.
 */
export const decodeJson = (text: string): unknown =>
  parse(text, undefined, { parseNumber: exactNumber, onDuplicateKey: ({ newValue }) => newValue })

const exactNumber = (text: string) => (String(Number(text)) === text ? Number(text) : text)
