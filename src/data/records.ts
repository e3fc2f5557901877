import { privateLine } from '@/platform/crash'
import { decodeJson } from './decodeJson'
import { isJsonMap, sentNumber, type JsonMap } from './json'
import { debugPrint } from './log'

/** How a field of a record is read from an answer and written into a body. */
export interface Rule<T> {
  readonly name: string
  read(json: unknown): T
  write(value: T): unknown
  /** The server sends the field but never takes it. */
  readonly readOnly?: true
  /** The server sends the field under another name than it takes it. */
  readonly readFrom?: string
}

/** A rule that also says how a value of another kind is turned into its own; both ways throw when they can't. */
export interface ValueRule<T> extends Rule<T | null> {
  accept(json: unknown): T | undefined
  convert(text: string): T
}

type ValueOf<R> = R extends Rule<infer T> ? T : never
type Fields = Record<string, Rule<unknown>>
type Values<F> = { -readonly [K in keyof F]: ValueOf<F[K]> }

/** The type of the records that a `record({...})` describes. */
export type RecordOf<R> = R extends RecordType<infer F> ? Values<F> : never

export interface RecordType<F> extends ValueRule<Values<F>> {
  fromJson(json: unknown): Values<F>
  toJson(record: Values<F>): JsonMap
  /** A record with the given fields, as `{ ...old, changed }`; every other one is empty. */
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

// The strict rules: the value must already be of the field's kind; a missing one is null.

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

/** An id or order number: a text in the app, whatever the server sent. */
export const id = value(
  'id',
  (json) => (typeof json === 'string' || typeof json === 'number' ? String(json) : undefined),
  (text) => text,
)

/** A number as the server wrote it, so that 10 and 10.0 can be told apart when it is shown. */
export type Amount = number | string
export const amount: ValueRule<Amount> = {
  ...value<Amount>(
    'amount',
    (json) => (sentNumber(json) === undefined ? undefined : (json as Amount)),
    (text) => (decimal.test(text) ? text.trim() : undefined),
  ),
  write: (held) => held && Number(held),
}

/** Any JSON value, taken unchanged. */
export const any: Rule<unknown> = { name: 'any', read: (json) => json ?? null, write: (held) => held }

/** A field that the server takes but never sends. */
export const writeOnly: Rule<unknown> = { ...any, read: () => null }

/** Takes values of another kind where they can be converted, as in "12" for 12. */
export const lenient = <T>(rule: ValueRule<T>): Rule<T | null> => ({
  name: rule.name,
  read: (json) => asT(rule, json),
  write: rule.write,
})

/** Fields that are all read alike: `...each(lenient(text), 'id', 'name')`. */
export const each = <T, K extends string>(rule: Rule<T>, ...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, rule])) as Record<K, Rule<T>>

/** The record can't be read without it. */
export const required = <T>(rule: Rule<T | null>): Rule<T> => ({
  name: rule.name,
  read: (json) => rule.read(json) ?? fail(rule.name),
  write: rule.write,
})

export const readOnly = <T>(rule: Rule<T>): Rule<T> => ({ ...rule, readOnly: true })

export const readFrom = <T>(key: string, rule: Rule<T>): Rule<T> => ({ ...rule, readFrom: key })

/** A list whose every item is read by `item`; a missing list is empty. */
export const list = <T>(item: Rule<T | null>): Rule<T[]> => ({
  name: `list of ${item.name}`,
  read: (json) => {
    if (json == null) return []
    return Array.isArray(json) ? json.map((entry) => item.read(entry) ?? fail(item.name)) : fail('list')
  },
  write: (held) => held.map(item.write),
})

/** A list of any JSON values, taken unchanged. */
export const anyList: Rule<unknown[]> = {
  name: 'list',
  read: (json) => (json == null ? [] : Array.isArray(json) ? json : fail('list')),
  write: (held) => held,
}

/** A list that is none when it is missing, because writing an empty one would empty the server's. */
export const listOrNone = <T>(item: Rule<T | null>): Rule<T[] | null> => ({
  name: `list of ${item.name}`,
  read: (json) => (json == null ? null : list(item).read(json)),
  write: (held) => held && list(item).write(held),
})

/** A list read by `asListT`: none when the value is no list. */
export const lenientList = <T>(item: ValueRule<T>): Rule<T[] | null> => ({
  name: `list of ${item.name}`,
  read: (json) => asListT(item, json),
  write: (held) => (held ?? []).map(item.write),
})

/** Those items of a list that can be read, each for itself; a missing list is empty. */
export const readableItems = <T>(item: ValueRule<T>): Rule<T[]> => ({
  name: `list of ${item.name}`,
  read: (json) =>
    Array.isArray(json) ? json.map((entry) => asT(item, entry)).filter((entry) => entry !== null) : [],
  write: (held) => held.map(item.write),
})

/**
 * Declares a record once: each key of the server's JSON with its rule. Gives the reader, the writer and,
 * through `RecordOf`, the type. A record is itself a rule, for the fields that hold one.
 */
export function record<F extends Fields>(fields: F): RecordType<F> {
  const entries = Object.entries(fields) as [keyof F & string, Rule<unknown>][]

  /** In a body, or anywhere else in JSON, a record is what its writer makes of it; not so a copy by spreading. */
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

/** Reads what a page or a form is about. Without an id it isn't there, and an empty one must not take its place. */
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

/** The value as one of the wanted kind, converted where needed; null, with a line, where it can't be. */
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
 * A list of the wanted kind; null when the value is no list. One item that can't be read fails them all; what
 * it held stays on the console, because an error can end up in a crash report.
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
