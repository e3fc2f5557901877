import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeUserId } from '@/data/storedKeys'
import { apiErrors, ApiFailure, ApiRefusal } from './apiErrors'
import { sendOnce, type Arrived, type Shipment } from './sendOnce'
import { readServerClock } from './serverClock'

const lost = new ApiFailure(apiErrors.receiveTimeout)
const refused = new ApiRefusal({ code: 500, message: '已满员' })
const offline = new ApiFailure(apiErrors.offline)
const hour = 60 * 60 * 1000

let server: Arrived<string>[]
let answers: (Error | 'stored, but lost' | undefined)[]
/** What has gone out, in order. */
let sent: string[]

beforeEach(async () => {
  await KeyValueStore.open()
  void KeyValueStore.setString('unanswered', '')
  void storeUserId('1')
  ;[server, answers, sent] = [[], [], []]
  readServerClock(new Date().toUTCString())
})

const chinaText = (time: number) => new Date(time + 8 * hour).toISOString().slice(0, 19).replace('T', ' ')

const store = (content: string, time = Date.now()) =>
  server.unshift({ content, createTime: chinaText(time), answer: `${content} ${server.length}` })

function ship(content: string, more: Partial<Shipment<string>> = {}) {
  const send = async () => {
    sent.push(content)
    const failure = answers.shift()
    if (failure instanceof Error) throw failure
    store(content)
    if (failure) throw lost
    return server[0].answer
  }
  return sendOnce({ thing: 'comment', content, send, look: async () => server, ...more })
}

test.each([
  ['has arrived', 'stored, but lost', ['好']],
  ['was lost on its way', lost, ['好', '好']],
  ['was refused', refused, ['好', '好']],
  ['never left the phone', offline, ['好', '好']],
] as const)('what %s is there once after the second try', async (_, failure, expected) => {
  answers = [failure]
  await expect(ship('好')).rejects.toThrow()
  expect(await ship('好')).toBe('好 0')
  expect([sent, server.length]).toEqual([expected, 1])
  // Whoever wants to say the same again can.
  expect(await ship('好')).toBe('好 1')
})

test('neither what says something else nor what is older is taken for it, whatever the phone’s clock says', async () => {
  readServerClock(new Date(Date.now() - 3 * hour).toUTCString())
  store('好', Date.now() - 3 * hour - 5000)
  answers = [lost]
  await expect(ship('好')).rejects.toThrow()
  store('不好', Date.now() - 3 * hour)
  await ship('好')
  expect(sent).toEqual(['好', '好'])
})

test('two taps send once, and a doubt belongs to its user', async () => {
  answers = ['stored, but lost']
  const both = await Promise.allSettled([ship('好'), ship('好')])
  expect([both.map(({ status }) => status), sent]).toEqual([['rejected', 'rejected'], ['好']])
  void storeUserId('2')
  await ship('好')
  expect(sent).toEqual(['好', '好'])
  void storeUserId('1')
  expect(await ship('好', { look: async () => server.slice(1) })).toBe('好 0')
  expect(sent).toEqual(['好', '好'])
})

test('of another version that has arrived, or may have, the person decides', async () => {
  const settled: (string | null)[] = []
  const settle: Shipment<string>['settle'] = async (earlier) => {
    settled.push(earlier)
    return 'changed'
  }
  answers = ['stored, but lost']
  await expect(ship('10 元')).rejects.toThrow()
  expect(await ship('100 元', { settle })).toBe('changed')
  answers = [lost]
  await expect(ship('10 元')).rejects.toThrow()
  expect(await ship('10 元', { settle, look: undefined })).toBe('changed')
  expect([settled, sent]).toEqual([
    ['10 元 0', null],
    ['10 元', '10 元'],
  ])
})

test('a refusal after a lost answer can mean that the first try is there', async () => {
  answers = ['stored, but lost', refused]
  await expect(ship('好')).rejects.toThrow()
  await expect(ship('好', { look: async () => [] })).rejects.toThrow()
  expect(await ship('好')).toBe('好 0')
})

test('the same words about two things are each there once', async () => {
  const about = (thing: string) => ship('好', { thing })
  answers = ['stored, but lost', 'stored, but lost']
  await expect(about('one post')).rejects.toThrow()
  await expect(about('another post')).rejects.toThrow()
  await about('another post')
  await about('one post')
  expect(sent).toHaveLength(2)
})

test('where there can be only one, another person’s version isn’t taken for one’s own, and nothing is sent over it', async () => {
  const settle = async (earlier: string | null) => `there is ${earlier}`
  answers = [lost, lost]
  await expect(ship('换了水泵', { isSingle: true })).rejects.toThrow()
  await expect(ship('换了水泵', { thing: 'another', isSingle: true })).rejects.toThrow()
  store('没有修好', Date.now() - hour)
  expect(await ship('换了水泵', { isSingle: true, settle })).toBe('there is 没有修好 0')
  server = []
  store('换了水泵', Date.now() - hour)
  expect(await ship('换了水泵', { thing: 'another', isSingle: true, settle })).toBe('换了水泵 0')
  expect(sent).toHaveLength(2)
})
