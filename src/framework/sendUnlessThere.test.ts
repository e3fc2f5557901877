import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeUserId } from '@/data/storedKeys'
import { apiErrors, ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { showLoading } from './overlays/loading'
import { overlay } from './overlays/overlay'
import { pages } from './navigation/pageStack'
import { readServerClock } from '@/net/serverClock'
import { answerQuestion, useTestPages } from './controllers/testPages'
import { sendUnlessThere } from './sendUnlessThere'
import { wait } from './timing/wait'

const lost = new ApiFailure(apiErrors.connection)
const refused = new ApiRefusal({ code: 500, message: '已满员' })
const offline = new ApiFailure(apiErrors.offline)
const hour = 60 * 60 * 1000
useTestPages('/form')

interface Stored {
  text: string
  createTime: string
}
let server: Stored[]
let outcomes: (Error | 'stored without a response' | undefined)[]
let lookFailure: Error | undefined
let sent: string[]
let shownInLooks: unknown[]
let post = 0

beforeEach(async () => {
  await KeyValueStore.open()
  void storeUserId('1')
  ;[server, outcomes, lookFailure, sent, shownInLooks] = [[], [], undefined, [], []]
  post++
  overlay.shown = null
  readServerClock(new Date().toUTCString())
})

const chinaText = (time: number) => new Date(time + 8 * hour).toISOString().slice(0, 19).replace('T', ' ')
function store(text: string, time = Date.now()) {
  server.unshift({ text, createTime: chinaText(time) })
  return server[0]
}

const comment = (text: string, more: { question?: string; arrived?: typeof arrived } = {}) =>
  sendUnlessThere(['comment', post, text], {
    async send() {
      sent.push(text)
      await wait(20)
      const outcome = outcomes.shift()
      if (outcome instanceof Error) throw outcome
      const stored = store(text)
      if (outcome) throw lost
      return stored
    },
    async find(isNew) {
      shownInLooks.push(overlay.shown?.text)
      if (lookFailure) throw lookFailure
      return server.find((own) => own.text === text && isNew(own.createTime))
    },
    ...more,
  })

const arrived = { title: '上次的评论已提交', again: '再发一条' }
const commentAgain = () => comment('好', { arrived })

test('finds a record that was stored without a response, and then sends the same text again', async () => {
  outcomes = ['stored without a response']
  expect(await comment('好')).toBe(server[0])
  expect(overlay.shown).toBeNull()
  await comment('好')
  expect(server).toHaveLength(2)
})

test('shows a loading indicator during the look-up, unless the page has one', async () => {
  outcomes = [lost, lost]
  await expect(comment('好')).rejects.toThrow(lost)
  showLoading('发布中...')
  await expect(comment('不好')).rejects.toThrow(lost)
  expect(shownInLooks).toEqual(['', '发布中...'])
})

test('shows no indicator on a page that covers the sending one', async () => {
  const endLoading = showLoading('发布中...')
  void pages.open('/form')
  outcomes = [lost]
  await expect(comment('好').finally(endLoading)).rejects.toThrow(lost)
  expect(shownInLooks).toEqual([undefined])
})

test('finds a record that a slow server has stored after the timeout', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  outcomes = [new ApiFailure(apiErrors.receiveTimeout)]
  const sending = comment('好')
  await vi.advanceTimersByTimeAsync(5000)
  expect(overlay.shown?.kind).toBe('loading')
  const late = store('好')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await sending).toBe(late)
  expect(overlay.shown).toBeNull()
})

test('looks again before the second try, because a slow server may have stored the record', async () => {
  outcomes = [lost]
  await expect(comment('好')).rejects.toThrow(lost)
  expect(overlay.shown).toMatchObject({ kind: 'error', text: lost.reason })
  const late = store('好')
  expect(await comment('好')).toBe(late)
  expect(sent).toEqual(['好'])
})

test.each([
  ['something else', '不好', 0],
  ['the same from before the first try', '好', -5000],
])('sends again if the server has only %s, even if the phone’s clock is wrong', async (_, text, age) => {
  readServerClock(new Date(Date.now() - 3 * hour).toUTCString())
  store(text, Date.now() - 3 * hour + age)
  outcomes = [lost]
  await expect(comment('好')).rejects.toThrow()
  await comment('好')
  expect(sent).toEqual(['好', '好'])
})

test.each([
  ['refused', refused],
  ['not sent without a network', offline],
])('forgets a first try that was %s', async (_, failure) => {
  outcomes = [failure]
  await expect(comment('好')).rejects.toThrow(failure)
  store('好')
  await comment('好')
  expect(sent).toEqual(['好', '好'])
})

test('remembers a try without a response when the next one is refused', async () => {
  outcomes = [lost, refused]
  await expect(comment('好')).rejects.toThrow(lost)
  await expect(comment('好')).rejects.toThrow(refused)
  const late = store('好')
  expect(await comment('好')).toBe(late)
})

test.each([
  ['sends the next try if the look-up is refused', refused, ['好', '好']],
  ['sends nothing while the server is unreachable', offline, ['好']],
])('%s', async (_, failure, expected) => {
  outcomes = [lost]
  lookFailure = failure
  await expect(comment('好')).rejects.toThrow(lost)
  await comment('好').catch(() => {})
  expect(sent).toEqual(expected)
})

test('shares one request between two quick taps', async () => {
  expect(await Promise.all([comment('好'), comment('好')])).toEqual([server[0], server[0]])
  expect(sent).toEqual(['好'])
})

test('returns and shows nothing to another user, and ignores their records', async () => {
  outcomes = [lost]
  const sending = comment('好')
  void storeUserId('2')
  await expect(sending).rejects.toThrow()
  expect(overlay.shown).toBeNull()
  store('好')
  await comment('好')
  expect(sent).toEqual(['好', '好'])
})

test.each([
  [true, 'nothing', ['100 元', '100 元']],
  [true, '100 元', ['100 元']],
  [false, 'nothing', ['100 元']],
])(
  'asks before sending the same again (answer: %s, stored meanwhile: %s)',
  async (answer, late, expected) => {
    outcomes = [lost]
    await expect(comment('100 元', { question: '还在处理' })).rejects.toThrow(lost)
    const again = comment('100 元', { question: '还在处理' }).catch(() => {})
    await expect.poll(() => pages.routes.at(-1)!.view.props).toHaveProperty('title')
    store(late)
    expect(await answerQuestion(answer)).toBe('还在处理')
    await again
    expect(sent).toEqual(expected)
  },
)

test.each([
  ['知道了', ['好']],
  [undefined, ['好']],
  ['再发一条', ['好', '好']],
])('says that an earlier request has arrived (answer: %s, sent: %j)', async (answer, expected) => {
  outcomes = [lost]
  await expect(commentAgain()).rejects.toThrow(lost)
  store('好')
  const again = Promise.all([commentAgain(), commentAgain()])
  expect(await answerQuestion(answer)).toBe('上次的评论已提交')
  expect(await again).toEqual([server[0], server[0]])
  expect(sent).toEqual(expected)
  await commentAgain()
  expect(sent).toEqual([...expected, '好'])
})

test('doesn’t take the earlier record for another one without a response', async () => {
  outcomes = [lost, lost, refused]
  await expect(commentAgain()).rejects.toThrow(lost)
  store('好')
  readServerClock(new Date(Date.now() + 5000).toUTCString())
  const again = commentAgain()
  await answerQuestion('再发一条')
  await expect(again).rejects.toThrow(lost)
  await expect(commentAgain()).rejects.toThrow(refused)
})

test.each([
  ['the page closes', () => pages.current!.close()],
  ['the user signs out', () => [storeUserId(''), pages.closeGuarded()]],
])('sends nothing if %s during the dialog, and shows it again next time', async (_, interrupt) => {
  void pages.open('/form')
  outcomes = [lost]
  await expect(commentAgain()).rejects.toThrow(lost)
  store('好')
  const again = commentAgain()
  await expect.poll(() => pages.routes.at(-1)!.view.kind).toBe('overlay')
  interrupt()
  await expect(again).rejects.toThrow('取消请求')
  void storeUserId('1')
  const last = commentAgain()
  expect(await answerQuestion('知道了')).toBe('上次的评论已提交')
  await last
  expect(sent).toEqual(['好'])
})

test('shows `doubt` without a look-up, and sends the next try', async () => {
  outcomes = [lost, offline]
  const letter = () =>
    sendUnlessThere(['letter', post], {
      send: async () => {
        const outcome = outcomes.shift()
        if (outcome) throw outcome
        return 'sent'
      },
      doubt: '可能已经提交',
    })
  for (const text of ['可能已经提交', offline.reason]) {
    await expect(letter()).rejects.toThrow()
    expect(overlay.shown?.text).toBe(text)
  }
  expect(await letter()).toBe('sent')
})
