/*
 * Plays a server that stores, refuses or loses what is sent, and checks that trying again neither
 * doubles nor drops anything. `ship` passes each content to `sendOnce`; its `send` takes the next
 * entry of `answers` to decide the outcome, and its `look` returns what the server holds. `sent`
 * then shows what really went out, as opposed to what was found on the server.
 */
import { beforeEach, expect, test } from 'vitest'
import { KeyValueStore } from '@/data/keyValueStore'
import { storeUserId } from '@/data/storedKeys'
import { apiErrors, ApiFailure, ApiRefusal } from '@/net/apiErrors'
import { overlay } from './overlays/overlay'
import { readServerClock } from '@/net/serverClock'
import { answerQuestion, useTestPages } from './controllers/testPages'
import { wait } from './timing/wait'
import { sendOnce, type Arrived, type Shipment } from './sendOnce'

const lost = new ApiFailure(apiErrors.receiveTimeout)
const refused = new ApiRefusal({ code: 500, message: '已满员' })
const offline = new ApiFailure(apiErrors.offline)
const hour = 60 * 60 * 1000
useTestPages()

/**
 * Newest first, because `store` puts each entry in front.
 */
let server: Arrived<string>[]
/**
 * An error is thrown before anything is stored, the text means stored but reported as lost, and
 * undefined or an empty list means success.
 */
let answers: (Error | 'stored, but lost' | undefined)[]
/** What has gone out, in order. */
let sent: string[]

beforeEach(async () => {
  await KeyValueStore.open()
  void KeyValueStore.setString('unanswered', '')
  void storeUserId('1')
  ;[server, answers, sent] = [[], [], []]
  // One test sets the server's clock back by hours, so each test starts with the right time again.
  readServerClock(new Date().toUTCString())
})

/**
 * Adding eight hours makes the UTC text show China's time: 04:00 UTC reads as 12:00:00. The cut
 * removes the milliseconds and the zone.
 */
const chinaText = (time: number) => new Date(time + 8 * hour).toISOString().slice(0, 19).replace('T', ' ')

/**
 * The number in the answer is the count before storing, so '好 0' is the first entry and '好 1' the
 * second.
 */
const store = (content: string, time = Date.now()) =>
  server.unshift({
    content,
    createTime: chinaText(time),
    answer: `${content} ${server.length}`,
    says: `there is ${content}`,
  })

function ship(content: string, more: Partial<Shipment<string>> = {}) {
  const send = async () => {
    sent.push(content)
    // The delay lets a second call begin while the first is still under way.
    await wait(20)
    const failure = answers.shift()
    if (failure instanceof Error) throw failure
    store(content)
    if (failure) throw lost
    return server[0].answer!
  }
  return sendOnce({ thing: 'comment', content, send, look: async () => server, ...more })
}

// Only in the first case does the second try find the content on the server, return its answer and
// send nothing. In the others nothing was stored, so it goes out again.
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
  // The phone's clock is now three hours ahead of the server's.
  readServerClock(new Date(Date.now() - 3 * hour).toUTCString())
  // By the server's time this is five seconds older than the first try, so it can't have come from
  // it.
  store('好', Date.now() - 3 * hour - 5000)
  answers = [lost]
  await expect(ship('好')).rejects.toThrow()
  store('不好', Date.now() - 3 * hour)
  await ship('好')
  expect(sent).toEqual(['好', '好'])
})

// Both calls share one sending and its failure.
test('two taps send once, and a doubt belongs to its user', async () => {
  answers = ['stored, but lost']
  const both = await Promise.allSettled([ship('好'), ship('好')])
  expect([both.map(({ status }) => status), sent]).toEqual([['rejected', 'rejected'], ['好']])
  // The second user has no open doubt, so the same words go out for them.
  void storeUserId('2')
  await ship('好')
  expect(sent).toEqual(['好', '好'])
  void storeUserId('1')
  // Leaving out the newest entry, which is the second user's, lets the first user find only their
  // own.
  expect(await ship('好', { look: async () => server.slice(1) })).toBe('好 0')
  expect(sent).toEqual(['好', '好'])
})

const change = async (earlier: string) => {
  sent.push(`in place of ${earlier}`)
  return 'changed'
}

// With `change` the person chooses between changing the earlier one and adding another; without
// it, between sending and not sending. With `isSingle` adding isn't offered. Going back, given as
// undefined, sends nothing.
test.each([
  [{ change }, '另外添加', ['100 元']],
  [{ change }, '修改原来的', ['in place of 10 元 0']],
  [{ change }, undefined, []],
  [{}, '仍要继续', ['100 元']],
  [{}, '不用了', []],
  [{ change, isSingle: true }, '修改原来的', ['in place of 10 元 0']],
  [{ change, isSingle: true }, '不用了', []],
])('with %j, the answer %s to what has arrived decides', async (more, answer, expected) => {
  answers = ['stored, but lost']
  await expect(ship('10 元')).rejects.toThrow()
  // Declining may reject, which isn't what this test is about.
  const sending = ship('100 元', more).catch(() => {})
  expect(await answerQuestion(answer)).toBe('there is 10 元')
  await sending
  // The first entry is the lost 10 元 and is left out.
  expect(sent.slice(1)).toEqual(expected)
})

// The second try sees an empty list, sends again and is refused. The refusal must not end the
// doubt about the first try, which the third then finds.
test('a refusal after a lost answer can mean that the first try is there', async () => {
  answers = ['stored, but lost', refused]
  await expect(ship('好')).rejects.toThrow()
  await expect(ship('好', { look: async () => [] })).rejects.toThrow()
  expect(await ship('好')).toBe('好 0')
})

// Both entries have the same content, so `thing` has to keep the two doubts apart, in whatever
// order they are retried.
test('the same words about two things are each there once', async () => {
  const about = (thing: string) => ship('好', { thing })
  answers = ['stored, but lost', 'stored, but lost']
  await expect(about('one post')).rejects.toThrow()
  await expect(about('another post')).rejects.toThrow()
  await about('another post')
  await about('one post')
  expect(sent).toHaveLength(2)
})

test('of what can’t be known again the person is always asked', async () => {
  answers = [lost]
  // Without content or time there is nothing to compare, so the person decides.
  const look = async () => [{ says: 'perhaps' }]
  await expect(ship('10 元')).rejects.toThrow()
  const sending = ship('10 元', { look })
  expect(await answerQuestion('仍要继续')).toBe('perhaps')
  await sending
  expect(sent).toHaveLength(2)
})

// The second sending succeeds while the first is still open, and must not clear the first one's
// doubt.
test('of two sent at once each settles its own doubt', async () => {
  let lose = () => {}
  const losing = new Promise<string>((_, reject) => (lose = () => reject(lost)))
  // This replaces the usual `send`, so the first content doesn't appear in `sent`.
  const first = ship('好', { send: () => (store('好'), losing) })
  await expect.poll(() => server).toHaveLength(1)
  await ship('明天见')
  lose()
  await expect(first).rejects.toThrow()
  expect(await ship('好')).toBe('好 0')
  expect(sent).toEqual(['明天见'])
})

test('of two that have arrived unseen, only the one that was named is settled', async () => {
  answers = ['stored, but lost', 'stored, but lost']
  await Promise.allSettled([ship('早'), ship('午')])
  // The two run side by side, so their order is read from the server.
  const [newest, other] = server.map(({ content }) => content as string)
  const third = ship('晚')
  // The question names only the newest, so going on settles that one alone. The other is still in
  // doubt and is found later without being sent.
  expect(await answerQuestion('仍要继续')).toBe(`there is ${newest}`)
  await third
  expect(await ship(other)).toBe(`${other} 0`)
  expect(sent).toHaveLength(3)
})

// Both tries are lost before they are stored. Different content in the only place means that
// somebody else was there: its text is shown and nothing goes out. The same content counts as
// one's own and gives its answer.
test('where there can be only one, another person’s version isn’t taken for one’s own, and nothing is sent over it', async () => {
  const only = { isSingle: true }
  answers = [lost, lost]
  await expect(ship('换了水泵', only)).rejects.toThrow()
  await expect(ship('换了水泵', { thing: 'another', ...only })).rejects.toThrow()
  server = [{ content: '没有修好', says: '这里已有结果' }]
  await expect(ship('换了水泵', only)).rejects.toThrow('这里已有结果')
  expect(overlay.shown?.text).toBe('这里已有结果')
  server = [{ content: '换了水泵', answer: 'it' }]
  expect(await ship('换了水泵', { thing: 'another', ...only })).toBe('it')
  expect(sent).toHaveLength(2)
})
