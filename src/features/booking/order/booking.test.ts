import { beforeEach, expect, test } from 'vitest'
import { formatDate } from '@/data/dates'
import { openController, attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { signInAs, useBackend } from '@/net/testBackend'
import { UserInfo } from '@/session/userRecords'
import { userSession } from '@/session/session'
import { fetchZoneSessions, type ZoneSession } from '../detail/zoneSessions'
import { ZoneFormController } from './ZoneFormController'
import { ZoneTermsController } from './ZoneTermsController'

const around = useBackend()
useTestPages('/zoneDetail', '/zoneForm', '/zoneTerms', '/paymentPage', '/myOrder')
const orderPath = '/v2/zone/order/createOrder'

beforeEach(() => {
  userSession.currentUser = UserInfo.make({ nickName: '许知夏', mobile: '13800000000' })
  void pages.open('/zoneDetail')
})

const sessions = [
  { sessionId: '13', dailyId: 'a', sessionTotalPrice: 19.9 },
  { sessionId: '14', sessionTotalPrice: '19.90' },
  { dailyId: 'c', sessionTotalPrice: 19.9 },
]
const openForm = (session = JSON.stringify(sessions)) =>
  attachToPage(new ZoneFormController(), { zoneId: '3', date: '2027-03-01', session }, '/zoneForm')
const openTerms = async () => (await openController(ZoneTermsController, '/zoneTerms')).controller
const answer = (data: unknown) => around.backend.answer({ path: orderPath, body: { code: 200, data } })

test('orders the form’s entries once all terms are accepted, and keeps only the venue’s page open', async () => {
  const form = openForm()
  Object.assign(form.entries, { confer: true, phone: '13700000000', note: '靠窗' })
  form.entries.confer = false
  await form.submit()
  const terms = await openTerms()
  terms.termsOf('2')[0].isSelected = false
  await terms.submit()
  expect(await around.backend.requests(orderPath)).toEqual([])

  terms.termsOf('2')[0].isSelected = true
  await answer({ isPay: true, orderNo: 123 })
  await Promise.all([terms.submit(), terms.submit()])
  expect((await around.backend.requests(orderPath)).map(({ body }) => body)).toEqual([
    {
      zoneId: '3',
      currentDate: '2027-03-01',
      confer: false,
      sessionIds: ['13', '14', ''],
      dailyIds: ['a', '', 'c'],
      amount: 59.7,
      name: '许知夏',
      mobile: '13700000000',
      invoice: false,
      note: '靠窗',
      terms: '7,8,9,10,11',
    },
  ])
  expect(pages.routes.map(({ path }) => path)).toEqual(['/', '/zoneDetail', '/paymentPage'])
  expect(pages.current?.input).toMatchObject({ orderNo: '123', nextRoute: '/myOrder' })
})

test('sends the current price after a refusal, and the cashier the one that the form has shown', async () => {
  await openForm(JSON.stringify(sessions.slice(0, 2))).submit()
  const terms = await openTerms()
  const refuse = async (price: number | null) => {
    const hours = ['13', '14', '15'].map((sessionId) => ({ sessionId, sessionTotalPrice: price }))
    const path = '/v2/zone/sessionCheckList'
    await around.backend.answer(price ? { path, body: { code: 200, data: hours } } : { path, drop: true })
    await around.backend.answer({ path: orderPath, body: { code: 500, message: '价格已变更，请重新选择' } })
    await expect(terms.submit()).rejects.toThrow('价格已变更')
    await around.backend.idle()
  }
  await refuse(25)
  await refuse(30.5)
  await refuse(null)
  await answer({ isPay: true, orderNo: 123 })
  await terms.submit()
  const amounts = (await around.backend.requests(orderPath)).map(({ body }) => body.amount)
  expect(amounts).toEqual([39.8, 50, 61, 61])
  expect(pages.current?.input).toMatchObject({ orderNo: '123', amount: 39.8 })
})

test('prefills the user’s phone number and keeps a changed one', async () => {
  signInAs('13800000000')
  userSession.currentUser = UserInfo.make()
  const form = openForm()
  await form.loadAndMarkCompleted()
  expect(form.entries.phone).toBe('13800000000')
  form.entries.phone = '13700000000'
  await form.loadAndMarkCompleted()
  expect(form.entries.phone).toBe('13700000000')
})

test('adds the contact details of a user who signed in after the form', async () => {
  userSession.currentUser = UserInfo.make()
  await openForm().submit()
  const terms = await openTerms()
  await answer({ orderNo: '5' })
  await terms.submit()
  const [{ body }] = await around.backend.requests(orderPath)
  expect(body).toMatchObject({ name: '许知夏', mobile: '13800000000' })
  // The response doesn't tell whether there is anything to pay, so the list of orders opens.
  expect(pages.current?.path).toBe('/myOrder')
})

test('replaces the contact details after another user has signed in', async () => {
  userSession.currentUser = UserInfo.make({ nickName: '沈一舟', mobile: '13900000000' })
  await openForm().submit()
  const terms = await openTerms()
  terms.onUserLogout()
  await answer({ orderNo: '5' })
  await terms.submit()
  const [{ body }] = await around.backend.requests(orderPath)
  expect(body).toMatchObject({ name: '许知夏', mobile: '13800000000' })
})

test('opens the venue in place of a form without sessions, and orders nothing', async () => {
  const form = openForm('[{')
  expect([form.sessions, form.total]).toEqual([[], 0])
  form.onReady()
  expect(pages.current).toMatchObject({ path: '/zoneDetail', input: { zoneId: '3' } })
  const terms = await openTerms()
  expect(terms.isReady).toBe(false)
  await terms.submit()
  expect(await around.backend.requests(orderPath)).toEqual([])
})

test('tells the orders of two similar sessions apart after a lost response', async () => {
  const date = formatDate(new Date(Date.now() + 24 * 60 * 60 * 1000))
  const hours = await fetchZoneSessions('3', date)
  const [one, other] = hours.filter(({ canBook, duration }) => canBook && duration === 1)
  const book = async (session: ZoneSession) => {
    const input = { zoneId: '3', date, session: JSON.stringify([session]) }
    await attachToPage(new ZoneFormController(), input, '/zoneForm').submit()
    await (await openTerms()).submit()
    return pages.current?.input.orderNo
  }
  await around.backend.answer({ path: orderPath, drop: true })
  await expect(book(one)).rejects.toThrow()
  await around.backend.answer({ path: orderPath, drop: 'answer' })
  const found = await book(other)
  expect(found).toBeTruthy()
  expect(await book(one)).not.toBe(found)
  const sent = (await around.backend.requests(orderPath)).map(({ body }) => body.sessionIds)
  expect(sent).toEqual([one, other, one].map(({ sessionId }) => [sessionId]))
})
