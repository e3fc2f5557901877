import type { IncomingHttpHeaders } from 'node:http'
import type { User } from './account/people.ts'
import type { World } from './world.ts'

export interface Call {
  path: string
  query: Record<string, string>
  headers: IncomingHttpHeaders
  body: Record<string, never>
  /** The body of a request that brings a file. */
  bytes: Buffer
  /** Whose token came with the request. */
  user: User | null
  /** Which table or lesson the page belongs to; "" for none. */
  secretKey: string
  world: World
  origin: string
}

/** Gives the "data" of an answer. */
export type Handler = (call: Call) => unknown
/** By method and path; a last segment "*" stands for any rest. */
export type Routes = Record<string, Handler>

/** Gives what goes back under the same module and target; nothing for none. */
export type Hearer = (heard: Pick<Call, 'body' | 'user' | 'secretKey' | 'world'>) => unknown
/** For the messages of live connections, by module and target: "FOOD_IN_SHOP cartGet". */
export type Hearers = Record<string, Hearer>

/** An answer with another code than 200. */
export class Refusal extends Error {
  readonly code: number

  constructor(code: number, message: string) {
    super(message)
    this.code = code
  }
}

/** An answer that isn't in the platform's envelope. */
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

/** One page of a list, as the request's body asks for it. */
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

/** The next rows of a list by cursor. That names the last row by its time, and so holds whatever comes or goes. */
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

/** The sample world names its own pictures and files "/api/…", several joined by commas; the app gets whole addresses. */
export const withAddresses = (answer: unknown, origin: string) =>
  JSON.stringify(answer).replace(/(?<=[",])\/api\//g, `${origin}/api/`)
