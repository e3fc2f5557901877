import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { network, type Socket } from '@/platform/network'
import type { Script } from '@/platform/standIn'
import { SocketClient } from './socketClient'

type Heard = Record<'open' | 'message' | 'error' | 'end', (text: string) => void>

let opened: { headers: Record<string, string>; heard: Heard; sent: string[]; closed: boolean }[]
const client = SocketClient.instance
const user = (secretKey: string | null = null) => ({
  secretKey,
  onOpen: vi.fn(),
  onMessage: vi.fn(),
  onError: vi.fn(),
  onTaken: vi.fn(),
})
const newest = () => opened.at(-1)!
const { phone } = globalThis as unknown as { phone: Record<'shell' | 'network', Script> }

function lose() {
  newest().heard.error('lost')
  expect(client.status).toBe('failed')
  newest().heard.end('')
}

beforeEach(() => {
  vi.useFakeTimers()
  opened = []
  vi.spyOn(network, 'openSocket').mockImplementation((_, headers) => {
    const connection = { headers, heard: {} as Heard, sent: [] as string[], closed: false }
    opened.push(connection)
    return {
      onOpen: (handler) => (connection.heard.open = handler),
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

test('sends nothing before the connection is open', () => {
  const page = user()
  client.connectWith(page)
  expect([client.send('early'), page.onOpen.mock.calls.length]).toEqual([false, 0])
  newest().heard.open('')
  expect([client.send('now'), page.onOpen.mock.calls.length]).toEqual([true, 1])
  expect(newest().sent).toEqual(['now'])
})

test('drops messages that are no JSON objects', () => {
  const page = user()
  client.connectWith(page)
  newest().heard.message('{"module":"COURSE","target":"courseLessonSing","data":{}}')
  newest().heard.message('no JSON')
  newest().heard.message('[1]')
  expect(page.onMessage.mock.calls).toEqual([[{ module: 'COURSE', target: 'courseLessonSing', data: {} }]])
})

test('sends a heartbeat every 3 seconds, also after a reconnect', () => {
  client.connectWith(user())
  newest().heard.open('')
  lose()
  vi.advanceTimersByTime(3000)
  newest().heard.open('')
  vi.advanceTimersByTime(9000)
  expect(newest().sent).toHaveLength(3)
  expect(JSON.parse(newest().sent[0])).toEqual({ module: 'HEART_CHECK', data: { heart: '请求心跳' } })
})

test('reconnects ten times, and again when the app or the network returns', () => {
  client.connectWith(user())
  const loseAll = () => {
    for (let loss = 0; loss < 12; loss++) {
      lose()
      vi.advanceTimersByTime(3000)
    }
  }
  loseAll()
  expect(opened).toHaveLength(11)
  phone.shell.emit('lifecycle', 'resumed')
  expect(opened).toHaveLength(12)
  loseAll()
  expect(opened).toHaveLength(22)
  phone.network.emit('connections', ['wifi'])
  newest().heard.open('')
  phone.shell.emit('lifecycle', 'resumed')
  expect(opened).toHaveLength(23)
})

test('calls onOpen after every reconnect', () => {
  const page = user('table3')
  client.connectWith(page)
  for (let loss = 0; loss < 15; loss++) {
    newest().heard.open('')
    lose()
    vi.advanceTimersByTime(3000)
  }
  expect(page.onOpen).toHaveBeenCalledTimes(15)
  expect(newest().headers.secretKey).toBe('table3')
})

test('gives the connection to a second page, and back when the first is visible again', () => {
  const first = user('table3')
  const second = user('lesson')
  const ofFirst = client.connectWith(first)
  const ofSecond = client.connectWith(second)
  expect(first.onTaken).toHaveBeenCalledOnce()
  expect(opened[0].closed).toBe(true)
  opened[0].heard.message('{}')
  opened[0].heard.end('')
  ofFirst.close()
  newest().heard.open('')
  expect(client.status).toBe('connected')
  expect(first.onMessage).not.toHaveBeenCalled()

  ofSecond.close()
  ofFirst.comeBack()
  newest().heard.open('')
  ofFirst.comeBack()
  expect(opened.map(({ headers }) => headers.secretKey)).toEqual(['table3', 'lesson', 'table3'])
  expect(second.onTaken).not.toHaveBeenCalled()
})

test('drops what is sent while the phone is offline', () => {
  const page = user()
  client.connectWith(page)
  newest().heard.open('')
  phone.network.emit('connections', ['none'])
  newest().heard.end('')
  vi.advanceTimersByTime(60_000)
  expect([client.send('clear'), newest().sent, newest().closed, opened.length]).toEqual([false, [], true, 1])
  phone.network.emit('connections', ['wifi'])
  newest().heard.open('')
  expect([client.send('now'), page.onOpen.mock.calls.length]).toEqual([true, 2])
})

test('never reopens a closed connection', () => {
  const connection = client.connectWith(user())
  lose()
  connection.close()
  vi.advanceTimersByTime(60_000)
  phone.shell.emit('lifecycle', 'resumed')
  expect(opened).toHaveLength(1)
})
