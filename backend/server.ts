/*
 * Serves the app's API over HTTP and sockets, and lets tests steer it through paths under /_test/.
 * `createBackend` holds the world, the scripted answers and the recorded requests; `handle`
 * records an API request, applies a matching scripted answer, and otherwise lets `run` find and
 * call the route. `startBackend` puts this behind a server on a local port and returns functions
 * that use the test routes. The first import is there for its side effects, and its place on top
 * makes it take effect before the other modules are evaluated.
 */
import './chinaTime.ts'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import { setTimeout as wait } from 'node:timers/promises'
import { accountWith } from './account/people.ts'
import { userIdOf } from './account/tokens.ts'
import { linkRoutes } from './app/links.ts'
import { features } from './features.ts'
import { Raw, Refusal, withAddresses, type Call, type MessageHandlers, type Routes } from './routes.ts'
import { Sockets, type Connection, type Message, type Receivers } from './sockets.ts'
import { World } from './world.ts'

/**
 * If two features declare the same route, the later one wins.
 */
const routes: Routes = Object.assign(linkRoutes(features), ...features.map(({ routes }) => routes))
/**
 * A feature may leave out its handlers, since `Object.assign` skips undefined sources.
 */
const messageHandlers: MessageHandlers = Object.assign(
  {},
  ...features.map(({ messageHandlers }) => messageHandlers),
)

export interface ReceivedRequest {
  method: string
  path: string
  query: Record<string, string>
  headers: Record<string, string>
  body: Record<string, unknown>
}

/**
 * `path` is compared without the leading /api, and "*" matches all paths. With a `status` or a
 * `body`, the route isn't run; with only a `delay`, it runs after the wait.
 */
export interface ScriptedAnswer {
  path: string
  /**
   * The number of requests it applies to; 1 if left out.
   */
  times?: number
  status?: number
  body?: unknown
  /** In milliseconds. */
  delay?: number
  /** true: loses the request. 'answer': handles the request, but loses the response. */
  drop?: boolean | 'answer'
}

export function createBackend() {
  // A reset replaces these variables and the world, so the functions below have to read them at
  // each call instead of keeping a copy. The sockets survive it.
  let scripted: ScriptedAnswer[] = []
  let requests: object[] = []
  const sockets: Sockets = new Sockets((request) => requests.push(request), handleMessage)
  let world = new World(sockets)

  async function handleMessage({ module, target, data }: Message, { userId, secretKey }: Connection) {
    const body = (data ?? {}) as Call['body']
    // A failing handler is logged and gives no result, so the promise isn't rejected. A message
    // without a handler gives no result either.
    try {
      return await messageHandlers[`${module} ${target}`]?.({
        body,
        user: accountWith(world, userId),
        secretKey,
        world,
      })
    } catch (error) {
      console.error(error)
    }
  }

  // The keys keep the /_test prefix, because `handle` strips only /api.
  const testRoutes: Record<string, (call: Pick<Call, 'query' | 'body'>) => unknown> = {
    'POST /_test/reset': () => {
      world = new World(sockets)
      scripted = []
      requests = []
    },
    'POST /_test/answer': ({ body }) => scripted.push({ times: 1, ...(body as unknown as ScriptedAnswer) }),
    'GET /_test/requests': ({ query }) =>
      requests.filter((request) => !query.path || (request as Call).path === query.path),
    'POST /_test/push': ({ body: { to = {}, ...message } }) => sockets.push(to, message as never),
    'POST /_test/cut': ({ body }) => sockets.cut(body),
  }

  function takeScripted(path: string) {
    // Of several matches, the one added first is used. With `times: 2` it stays after the first
    // request and is removed at the second.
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
    // An upload isn't parsed; its bytes reach the route as `rawBody`.
    const body = isFile(request) || !bytes.length ? {} : JSON.parse(bytes.toString())
    // Test calls end here, before the recording below, so they neither show up in the list nor use
    // up a scripted answer.
    if (isTest) return send(response, testRoutes[`${method} ${path}`]?.({ query, body }) ?? null)

    const { headers } = request
    requests.push({ method, path, query, headers, body })
    const answer = takeScripted(path)
    await waitInSteps(answer?.delay)
    // With true, the route never runs and the world stays as it was. With 'answer', the connection
    // breaks only after `run`, so the route's changes remain.
    if (answer?.drop === true) return breakOff(response)
    if (answer?.status || answer?.body !== undefined) return send(response, answer.body ?? '', answer.status)

    const user = accountWith(world, userIdOf(headers.utoken))
    const secretKey = String(headers.secretkey ?? '')
    const { origin } = address
    const call: Call = { path, query, headers, body, rawBody: bytes, user, secretKey, world, origin }
    const result = await run(`${method} ${path}`, call)
    if (answer?.drop) return breakOff(response)
    if (result instanceof Raw) {
      response.writeHead(result.status, { 'Content-Type': result.type, ...result.headers }).end(result.body)
    } else send(response, withAddresses(result, origin))
  }

  return {
    handle,
    // `startBackend` passes this on as a bare function, so it can't rely on `this`.
    upgrade(request: IncomingMessage, socket: Duplex, head: Buffer) {
      if (request.url?.startsWith('/api/socket')) sockets.accept(request, socket, head)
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

/**
 * A refusal, also the one for an unknown route, becomes a response whose body carries the code,
 * while the HTTP status stays 200. Other errors go on to the caller. `Raw` results skip the usual
 * envelope.
 */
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

/** Waits in short steps, so that a busy machine slows the delay down as much as the test. */
async function waitInSteps(milliseconds = 0) {
  // A delay of 25 takes three steps, since 0, 1 and 2 are below 2.5. The timers don't keep the
  // process alive.
  for (let step = 0; step < milliseconds / 10; step++) await wait(10, undefined, { ref: false })
}

const isFile = ({ headers }: IncomingMessage) =>
  /^(multipart|image|video|audio|application\/octet-stream)/.test(headers['content-type'] ?? '')

async function readBytes(request: IncomingMessage) {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk)
  // Joined before decoding, so that a character split between two chunks stays whole.
  return Buffer.concat(chunks)
}

function send(response: ServerResponse, body: unknown, status = 200) {
  response.writeHead(status, { 'Content-Type': 'application/json' })
  // A string goes out unquoted, so a scripted answer can also be something other than JSON.
  response.end(typeof body === 'string' ? body : JSON.stringify(body))
}

/** Closes the connection in the middle of the response. Browsers repeat a request that got no response at all. */
function breakOff(response: ServerResponse) {
  response.writeHead(200, { 'Content-Length': 100 })
  // Sends one byte of the promised 100. Destroying the response only in the callback gives that
  // byte the chance to leave first.
  response.write('{', () => response.destroy())
}

export async function startBackend() {
  const backend = createBackend()
  const unanswered = new Set<ServerResponse>()
  const server = createServer((request, response) => {
    if (!request.url?.startsWith('/_test/')) {
      unanswered.add(response)
      // 'close' follows a complete response as well as a broken one, so dropped requests don't
      // keep `idle` waiting.
      response.once('close', () => unanswered.delete(response))
    }
    void backend.handle(request, response, () => response.writeHead(404).end())
  })
  server.on('upgrade', backend.upgrade)
  // With port 0 the system chooses a free port, which is read back below.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`

  const test = async (method: string, path: string, body?: object) => {
    const response = await fetch(`${origin}/_test/${path}`, { method, body: body && JSON.stringify(body) })
    return response.json()
  }
  return {
    url: `${origin}/api`,
    reset: () => test('POST', 'reset'),
    answer: (answer: ScriptedAnswer) => test('POST', 'answer', answer),
    push: (message: Message, to: Receivers = {}) => test('POST', 'push', { ...message, to }),
    cut: (to: Receivers = {}) => test('POST', 'cut', to),
    /** Resolves once the app has read the responses to all its requests. */
    async idle() {
      do {
        await wait(10)
        await test('GET', 'requests?path=none')
      } while (unanswered.size)
    },
    requests: (path = ''): Promise<ReceivedRequest[]> => test('GET', `requests?path=${path}`),
    close: () => {
      // On its own, `server.close` would wait for connections still in use.
      server.closeAllConnections()
      server.close()
    },
  }
}
