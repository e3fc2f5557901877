import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { network, type Socket } from '@/platform/network'
import { SocketClient, SocketStatus } from './socketClient'

type Heard = Record<'message' | 'error' | 'end', (text: string) => void>

/** The connections that were opened, newest last. */
let opened: { heard: Heard; sent: string[]; closed: boolean }[]
const client = SocketClient.instance
const user = () => ({ onOpen: vi.fn(), onMessage: vi.fn(), onError: vi.fn() })

beforeEach(() => {
  vi.useFakeTimers()
  opened = []
  vi.spyOn(network, 'openSocket').mockImplementation(() => {
    const connection = { heard: {} as Heard, sent: [] as string[], closed: false }
    opened.push(connection)
    return {
      onMessage: (handler) => (connection.heard.message = handler),
      onError: (handler) => (connection.heard.error = handler),
      onEnd: (handler) => (connection.heard.end = handler as Heard['end']),
      send: (text) => connection.sent.push(text),
      close: () => (connection.closed = true),
    } as Socket
  })
})
afterEach(() => {
  client.close()
  vi.useRealTimers()
})

test('messages arrive as objects, and anything else is dropped', () => {
  const feature = user()
  client.connectWith(feature)
  expect(feature.onOpen).toHaveBeenCalled()
  opened[0].heard.message('{"module":"COURSE","target":"courseLessonSing","data":{}}')
  opened[0].heard.message('no JSON')
  opened[0].heard.message('[1]')
  expect(feature.onMessage.mock.calls).toEqual([[{ module: 'COURSE', target: 'courseLessonSing', data: {} }]])
})

test('the heartbeat goes out every 3 seconds, however often it is started', () => {
  client.connectWith(user())
  client.startHeartbeat()
  client.startHeartbeat()
  vi.advanceTimersByTime(9000)
  expect(opened[0].sent).toHaveLength(3)
  expect(JSON.parse(opened[0].sent[0])).toEqual({ module: 'HEART_CHECK', data: { heart: '请求心跳' } })
})

test('a lost connection is tried again ten times, then no more', () => {
  const feature = user()
  client.connectWith(feature)
  for (let loss = 0; loss < 12; loss++) {
    opened.at(-1)!.heard.error('lost')
    expect(client.status).toBe(SocketStatus.socketStatusFailed)
    opened.at(-1)!.heard.end('')
    vi.advanceTimersByTime(3000)
  }
  expect(opened).toHaveLength(11)
  expect(feature.onOpen).toHaveBeenCalledTimes(11)
})

test('a closed connection stays closed, and an old one has nothing more to say', () => {
  const first = user()
  const second = user()
  const handle = client.connectWith(first)
  client.connectWith(second)
  expect(opened[0].closed).toBe(true)
  opened[0].heard.message('{}')
  opened[0].heard.end('')
  handle.close()
  expect(client.status).toBe(SocketStatus.socketStatusConnected)
  expect(first.onMessage).not.toHaveBeenCalled()

  client.close()
  opened[1].heard.end('')
  vi.advanceTimersByTime(60_000)
  expect(opened).toHaveLength(2)
})
