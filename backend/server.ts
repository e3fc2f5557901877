import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import { setTimeout as wait } from 'node:timers/promises'
import { accountRoutes, userOf } from './account/account.ts'
import { activityRoutes } from './activities/activities.ts'
import { advertisementRoutes } from './app/advertisement.ts'
import { addressRoutes } from './account/addresses.ts'
import { chatRoutes } from './chat/chat.ts'
import { codeRoutes } from './orders/codes.ts'
import { communityRoutes } from './community/communities.ts'
import { couponRoutes } from './coupons/coupons.ts'
import { informationRoutes } from './app/information.ts'
import { orderRoutes } from './orders/orders.ts'
import { feedRoutes } from './feed/feed.ts'
import { paymentRoutes } from './wallet/payments.ts'
import { peopleRoutes } from './account/people.ts'
import { pictureRoutes } from './media/pictures.ts'
import { platformRoutes } from './app/platforms.ts'
import { pointRoutes } from './points/points.ts'
import { reviewRoutes } from './reviews/reviews.ts'
import { Raw, Refusal, type Call, type Routes } from './routes.ts'
import { scanningRoutes } from './app/scanning.ts'
import { schoolRoutes } from './school/school.ts'
import { Sockets } from './sockets.ts'
import { uploadRoutes } from './media/uploads.ts'
import { versionRoutes } from './app/versions.ts'
import { videoRoutes } from './media/videos.ts'
import { walletRoutes } from './wallet/wallet.ts'
import { webPageRoutes } from './app/webPages.ts'
import { newWorld } from './world.ts'

const routes: Routes = {
  ...accountRoutes,
  ...activityRoutes,
  ...addressRoutes,
  ...advertisementRoutes,
  ...chatRoutes,
  ...codeRoutes,
  ...communityRoutes,
  ...couponRoutes,
  ...informationRoutes,
  ...orderRoutes,
  ...feedRoutes,
  ...paymentRoutes,
  ...peopleRoutes,
  ...pictureRoutes,
  ...platformRoutes,
  ...pointRoutes,
  ...reviewRoutes,
  ...uploadRoutes,
  ...scanningRoutes,
  ...schoolRoutes,
  ...versionRoutes,
  ...videoRoutes,
  ...walletRoutes,
  ...webPageRoutes,
}

/** A request as `GET /_test/requests` tells it. */
export interface ReceivedRequest {
  method: string
  path: string
  query: Record<string, string>
  headers: Record<string, string>
  body: Record<string, unknown>
}

/** What a test has set for the next calls of a path, or of every path. */
export interface ScriptedAnswer {
  path: string
  times?: number
  status?: number
  body?: unknown
  delay?: number
  drop?: boolean
}

/** A small stand-in for the platform's back end, with a sample world in memory. */
export function createBackend() {
  let world = newWorld()
  let scripted: ScriptedAnswer[] = []
  let requests: object[] = []
  const sockets = new Sockets((request) => requests.push(request))

  const testRoutes: Record<string, (call: Pick<Call, 'query' | 'body'>) => unknown> = {
    'POST /_test/reset': () => {
      world = newWorld()
      scripted = []
      requests = []
    },
    'POST /_test/answer': ({ body }) => scripted.push({ times: 1, ...(body as unknown as ScriptedAnswer) }),
    'GET /_test/requests': ({ query }) =>
      requests.filter((request) => !query.path || (request as Call).path === query.path),
    'POST /_test/push': ({ body }) => sockets.push(body),
  }

  function takeScripted(path: string) {
    const answer = scripted.find((answer) => answer.path === path || answer.path === '*')
    if (answer && !--answer.times!) scripted.splice(scripted.indexOf(answer), 1)
    return answer
  }

  async function handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
    const address = new URL(request.url ?? '/', `http://${request.headers.host}`)
    const isTest = address.pathname.startsWith('/_test/')
    if (!isTest && !address.pathname.startsWith('/api/')) return next()

    const method = request.method ?? 'GET'
    const path = address.pathname.replace(/^\/api/, '')
    const query = Object.fromEntries(address.searchParams)
    const bytes = await readBytes(request)
    const body = isFile(request) || !bytes.length ? {} : JSON.parse(bytes.toString())
    if (isTest) return send(response, testRoutes[`${method} ${path}`]?.({ query, body }) ?? null)

    const { headers } = request
    requests.push({ method, path, query, headers, body })
    const answer = takeScripted(path)
    if (answer?.delay) await wait(answer.delay)
    if (answer?.drop) return breakOff(response)
    if (answer?.status || answer?.body !== undefined) return send(response, answer.body ?? '', answer.status)

    const user = userOf(world, String(headers.utoken ?? ''))
    const call: Call = { path, query, headers, body, bytes, user, world, origin: address.origin }
    const result = await run(`${method} ${path}`, call)
    if (result instanceof Raw) {
      response.writeHead(result.status, { 'Content-Type': result.type, ...result.headers }).end(result.body)
    } else send(response, withAddresses(result, address.origin))
  }

  return {
    handle,
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      if (request.url === '/api/socket') sockets.accept(request, socket, head)
    },
  }
}

function findRoute(name: string) {
  let route = routes[name]
  for (let end = name.lastIndexOf('/'); !route && end > 0; end = name.lastIndexOf('/', end - 1)) {
    route = routes[`${name.slice(0, end)}/*`]
  }
  return route
}

async function run(name: string, call: Call) {
  const route = findRoute(name)
  try {
    if (!route) throw new Refusal(404, `The back end has no ${name}`)
    const data = await route(call)
    return data instanceof Raw ? data : { code: 200, message: '操作成功', data: data ?? null }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { code: error.code, message: error.message }
  }
}

/** The sample world names its pictures "/api/picture/…"; the app gets whole addresses. */
const withAddresses = (result: unknown, origin: string) =>
  JSON.stringify(result).replaceAll('"/api/picture/', `"${origin}/api/picture/`)

const isFile = ({ headers }: IncomingMessage) =>
  /^(multipart|image|video|audio|application\/octet-stream)/.test(headers['content-type'] ?? '')

async function readBytes(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  return Buffer.concat(chunks)
}

function send(response: ServerResponse, body: unknown, status = 200) {
  response.writeHead(status, { 'Content-Type': 'application/json' })
  response.end(typeof body === 'string' ? body : JSON.stringify(body))
}

/** In the middle of the answer, because browsers repeat a request that had none. */
function breakOff(response: ServerResponse) {
  response.writeHead(200, { 'Content-Length': 100 })
  response.write('{', () => response.destroy())
}

/** A back end of its own on a free port, for tests that need no page. */
export async function startBackend() {
  const backend = createBackend()
  const server = createServer((request, response) => {
    void backend.handle(request, response, () => response.writeHead(404).end())
  })
  server.on('upgrade', backend.upgrade)
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`

  const test = async (method: string, path: string, body?: object) => {
    const answer = await fetch(`${origin}/_test/${path}`, { method, body: body && JSON.stringify(body) })
    return answer.json()
  }
  return {
    url: `${origin}/api`,
    reset: () => test('POST', 'reset'),
    answer: (answer: ScriptedAnswer) => test('POST', 'answer', answer),
    push: (message: object) => test('POST', 'push', message),
    requests: (path = ''): Promise<ReceivedRequest[]> => test('GET', `requests?path=${path}`),
    close: () => {
      server.closeAllConnections()
      server.close()
    },
  }
}
