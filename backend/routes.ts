import type { IncomingHttpHeaders } from 'node:http'
import type { User } from './account/people.ts'
import type { World } from './world.ts'

export interface Call {
  path: string
  query: Record<string, string>
  headers: IncomingHttpHeaders
  body: Record<string, never>
  rawBody: Buffer
  /** Null for a guest. */
  user: User | null
  /** Key of the table or lesson that the request belongs to, or "". */
  secretKey: string
  world: World
  origin: string
}

/** Returns the `data` of the response. */
export type Handler = (call: Call) => unknown
/** Keyed by method and path. A "*" at the end of a path matches any rest. */
export type Routes = Record<string, Handler>

/** Returns the data of the reply, or undefined to send none. */
type MessageHandler = (message: Pick<Call, 'body' | 'user' | 'secretKey' | 'world'>) => unknown
/** Keyed by module and target of the message: "FOOD_IN_SHOP cartGet". */
export type MessageHandlers = Record<string, MessageHandler>

/** Thrown by a handler to respond with a code other than 200. */
export class Refusal extends Error {
  readonly code: number

  constructor(code: number, message: string) {
    super(message)
    this.code = code
  }
}

/** A response without the platform's envelope. */
export class Raw {
  readonly body: string | Buffer
  readonly type: string
  readonly status: number
  readonly headers: Record<string, string>

  constructor(body: string | Buffer, type = 'application/json', status = 200, headers = {}) {
    this.body = body
    this.type = type
    this.status = status
    this.headers = headers
  }
}

export function signedIn({ user }: Call): User {
  if (!user) throw new Refusal(401, '请先登录')
  return user
}

export function pageOf<T>(items: T[], body: { currentPage?: number; numPerPage?: number }) {
  const { currentPage = 1, numPerPage = 10 } = body
  return {
    totalCount: items.length,
    pageSize: numPerPage,
    currPage: currentPage,
    totalPage: Math.ceil(items.length / numPerPage),
    list: items.slice((currentPage - 1) * numPerPage, currentPage * numPerPage),
  }
}

/** The cursor is the time of the last row, so added or removed rows don't shift pages. */
export function rowsAfter<T extends { time: Date }>(
  rows: T[],
  { cursor, count }: { cursor?: string; count?: number },
  order: 'oldest first' | 'newest first',
) {
  const last = Number(cursor)
  const isNext = ({ time }: T) => (order === 'oldest first' ? Number(time) > last : Number(time) < last)
  const left = last ? rows.filter(isNext) : rows
  const next = left.slice(0, Number(count))
  return { rows: next, cursor: next.length < left.length ? String(Number(next.at(-1)!.time)) : null }
}

/** Makes the "/api/…" addresses of the sample world absolute, also in comma-separated lists. */
export const withAddresses = (response: unknown, origin: string) =>
  JSON.stringify(response).replace(/(?<=[",])\/api\//g, `${origin}/api/`)
