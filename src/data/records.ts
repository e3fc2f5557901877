import { privateLine } from '@/platform/crash'
import { decodeJson } from './decodeJson'
import { isJsonMap, sentNumber, type JsonMap } from './json'
import { debugPrint } from './log'

/** How a field of a record is read from a response and written into a request body. */
export interface Rule<T> {
  readonly name: string
  read(json: unknown): T
  write(value: T): unknown
  readonly readOnly?: true
  /** The key in responses, if it differs from the one in request bodies. */
  readonly readFrom?: string
}

/** A rule that can also convert values of other types. */
export interface ValueRule<T> extends Rule<T | null> {
  /** Undefined for a value of another type. */
  accept(json: unknown): T | undefined
  /** Throws if the text can't be converted. */
  convert(text: string): T
}

type ValueOf<R> = R extends Rule<infer T> ? T : never
type Fields = Record<string, Rule<unknown>>
type Values<F> = { -readonly [K in keyof F]: ValueOf<F[K]> }

export type RecordOf<R> = R extends RecordType<infer F> ? Values<F> : never

export interface RecordType<F> extends ValueRule<Values<F>> {
  fromJson(json: unknown): Values<F>
  toJson(record: Values<F>): JsonMap
  make(fields?: Partial<Values<F>>): Values<F>
}

const fail = (name: string): never => {
  throw new TypeError(`not a value of the kind ${name}`)
}

function value<T>(
  name: string,
  accept: (json: unknown) => T | undefined,
  convert: (text: string) => T | undefined,
) {
  const rule: ValueRule<T> = {
    name,
    accept,
    convert: (text) => convert(text) ?? fail(name),
    read: (json) => (json == null ? null : (accept(json) ?? fail(name))),
    write: (held) => held,
  }
  return rule
}

const decimal = /^\s*[+-]?(\d+(\.\d*)?|\.\d+)([eE][+-]?\d+)?\s*$/

// Strict rules: a value of another type is an error, and a missing one is null.

export const text = value(
  'text',
  (json) => (typeof json === 'string' ? json : undefined),
  (text) => text,
)
export const whole = value(
  'whole',
  (json) => (Number.isInteger(sentNumber(json)) ? sentNumber(json) : undefined),
  (text) => (/^\s*[+-]?\d+\s*$/.test(text) ? Number(text) : undefined),
)
export const real = value('real', sentNumber, (text) => (decimal.test(text) ? Number(text) : undefined))
export const truth = value(
  'truth',
  (json) => (typeof json === 'boolean' ? json : undefined),
  (text) => text === '1' || text === 'true',
)
const asMap = (json: unknown) => (isJsonMap(json) ? json : undefined)
export const map = value<JsonMap>('map', asMap, (text) => asMap(decodeJson(text)))

/** The server sends ids as strings or numbers. The app always holds strings. */
export const id = value(
  'id',
  (json) => (typeof json === 'string' || typeof json === 'number' ? String(json) : undefined),
  (text) => text,
)

/** A number in the server's notation: 10 and 10.0 are displayed differently. */
export type Amount = number | string
export const amount: ValueRule<Amount> = {
  ...value<Amount>(
    'amount',
    (json) => (sentNumber(json) === undefined ? undefined : (json as Amount)),
    (text) => (decimal.test(text) ? text.trim() : undefined),
  ),
  write: (held) => held && Number(held),
}

export const any: Rule<unknown> = { name: 'any', read: (json) => json ?? null, write: (held) => held }

export const writeOnly: Rule<unknown> = { ...any, read: () => null }

/** Converts values of other types if possible, such as "12" to 12. */
export const lenient = <T>(rule: ValueRule<T>): Rule<T | null> => ({
  name: rule.name,
  read: (json) => asT(rule, json),
  write: rule.write,
})

/** `...each(lenient(text), 'id', 'name')` */
export const each = <T, K extends string>(rule: Rule<T>, ...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, rule])) as Record<K, Rule<T>>

export const required = <T>(rule: Rule<T | null>): Rule<T> => ({
  name: rule.name,
  read: (json) => rule.read(json) ?? fail(rule.name),
  write: rule.write,
})

export const readOnly = <T>(rule: Rule<T>): Rule<T> => ({ ...rule, readOnly: true })

export const readFrom = <T>(key: string, rule: Rule<T>): Rule<T> => ({ ...rule, readFrom: key })

export const list = <T>(item: Rule<T | null>): Rule<T[]> => ({
  name: `list of ${item.name}`,
  read: (json) => {
    if (json == null) return []
    return Array.isArray(json) ? json.map((entry) => item.read(entry) ?? fail(item.name)) : fail('list')
  },
  write: (held) => held.map(item.write),
})

export const anyList: Rule<unknown[]> = {
  name: 'list',
  read: (json) => (json == null ? [] : Array.isArray(json) ? json : fail('list')),
  write: (held) => held,
}

/** A missing list is null, because writing an empty list would clear the server's. */
export const listOrNone = <T>(item: Rule<T | null>): Rule<T[] | null> => ({
  name: `list of ${item.name}`,
  read: (json) => (json == null ? null : list(item).read(json)),
  write: (held) => held && list(item).write(held),
})

export const lenientList = <T>(item: ValueRule<T>): Rule<T[] | null> => ({
  name: `list of ${item.name}`,
  read: (json) => asListT(item, json),
  write: (held) => (held ?? []).map(item.write),
})

export const readableItems = <T>(item: ValueRule<T>): Rule<T[]> => ({
  name: `list of ${item.name}`,
  read: (json) =>
    Array.isArray(json) ? json.map((entry) => asT(item, entry)).filter((entry) => entry !== null) : [],
  write: (held) => held.map(item.write),
})

/** Declares a record by the keys of the server's JSON. A record is also a rule, for nested records. */
export function record<F extends Fields>(fields: F): RecordType<F> {
  const entries = Object.entries(fields) as [keyof F & string, Rule<unknown>][]

  /** Makes `JSON.stringify` use the writer. A copy made by spreading loses this. */
  const prototype = {
    toJSON(this: Values<F>) {
      return toJson(this)
    },
  }
  const build = (field: (key: string, rule: Rule<unknown>) => unknown): Values<F> =>
    Object.assign(
      Object.create(prototype),
      Object.fromEntries(entries.map(([key, rule]) => [key, field(key, rule)])),
    )

  const fromJson = (json: unknown) =>
    isJsonMap(json) ? build((key, rule) => readField(key, rule, json[rule.readFrom ?? key])) : fail('record')
  const toJson = (record: Values<F>) =>
    Object.fromEntries(
      entries.flatMap(([key, rule]) => (rule.readOnly ? [] : [[key, rule.write(record[key])]])),
    )

  return {
    name: 'record',
    fromJson,
    toJson,
    make: (given = {}) => build((key, rule) => given[key] ?? rule.read(null)),
    accept: (json) => (isJsonMap(json) ? fromJson(json) : undefined),
    convert: (text) => fromJson(decodeJson(text)),
    read: (json) => (json == null ? null : fromJson(json)),
    write: (held) => held && toJson(held),
  }
}

/** Throws without an id, so that no page shows an empty record. */
export const existing =
  <T extends { id: string | null }>({ fromJson }: { fromJson(json: unknown): T }) =>
  (json: unknown) => {
    const found = fromJson(json)
    return found.id ? found : fail('record with an id')
  }

function readField(key: string, rule: Rule<unknown>, json: unknown) {
  try {
    return rule.read(json)
  } catch (error) {
    throw new TypeError(`${key}: ${(error as Error).message}`, { cause: error })
  }
}

/** Converts a value to the wanted type, or logs the failure and returns null. */
export function asT<T>(wanted: ValueRule<T>, json: unknown): T | null {
  if (json == null) return null
  try {
    return wanted.accept(json) ?? wanted.convert(typeof json === 'object' ? debugText(json) : String(json))
  } catch (error) {
    debugPrint(`asT<${wanted.name}>,error: ${(error as Error).message}`)
    return null
  }
}

const debugText = (json: object) => JSON.stringify(json).replaceAll('"', '')

/**
 * Null if the value is no list. Throws on an unreadable item, and only logs its content, because errors can
 * end up in crash reports.
 */
export function asListT<T>(wanted: ValueRule<T>, json: unknown): T[] | null {
  if (!Array.isArray(json)) return null
  return json
    .filter((item) => item != null)
    .map((item) => {
      const read = asT(wanted, item)
      if (read !== null) return read
      debugPrint(privateLine + JSON.stringify(item))
      throw new TypeError('asListT Parse Error')
    })
}
