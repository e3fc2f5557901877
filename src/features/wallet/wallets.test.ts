import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { markPaymentTime } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus, QVScrollViewState } from '@/framework/loadingStates'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { WalletNewController } from './balance/WalletNewController'
import { WalletController } from './card/WalletController'
import { fetchIsCharged } from './chargeCard'
import { ChargeController } from './recharge/ChargeController'

const around = useBackend()
useTestPages('/wallet', '/walletNew', '/chargeView', '/paymentPage')

const info = '/v2/wallet/info'
const logs = '/v2/wallet/logs'
const chargeCard = '/v1/card/getChargeCard'
const charge = '/v1/card/createChargeOrder'
const answer = (path: string, data: unknown) => around.backend.answer({ path, body: { code: 200, data } })
const sent = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

test('requests records by wallet and type', async () => {
  const { controller } = await openController(WalletNewController, '/walletNew')
  for (const filter of ['收款', '退款', '提现', '全部'] as const) {
    void controller.choose(filter)
    expect(controller.items).toBeNull()
    await expect.poll(() => controller.items?.length).toBeTruthy()
  }
  const walletId = 'balance13800000000'
  expect((await sent(logs)).map(({ query }) => query)).toEqual([
    { walletId },
    { walletId, type: 1 },
    { walletId, type: 2 },
    { walletId, bizId: 'BALANCEWITHDRAWAL' },
    { walletId },
  ])
})

test('reloads balance and records when the withdrawal page closes', async () => {
  const { controller } = await openController(WalletNewController, '/walletNew')
  await answer(info, { id: 'w', amount: 1 })
  await answer(logs, { list: [{ id: 'new', title: '提现' }] })
  controller.onPageVisibleAgain()
  await expect.poll(() => [controller.info?.amount, controller.items![0].id]).toEqual([1, 'new'])
})

test('loads records without the balance, and requests the balance again', async () => {
  await around.backend.answer({ path: info, status: 500 })
  const { controller } = await openController(WalletNewController, '/walletNew')
  expect([controller.info, controller.items?.length]).toEqual([null, 10])
  await controller.loadList()
  expect(controller.info?.amount).toBe(891)
  expect((await sent(logs)).map(({ query }) => query)).toEqual([
    { walletId: null },
    { walletId: 'balance13800000000' },
  ])
})

test('shows incomplete records', async () => {
  const list = [
    { title: '收款', amount: 10, status: '1' },
    { title: null },
    { title: 7, changeAmount: '+1.00' },
  ]
  await answer(logs, { list })
  const { controller } = await openController(WalletNewController, '/walletNew')
  expect(controller.items?.map(({ title }) => title)).toEqual(['收款', null, '7'])
})

test('reloads card, code and records after a payment', async () => {
  const { controller } = await openController(WalletController, '/wallet')
  const loaded = () => controller.pagingState.state === QVScrollViewState.inactive && !!controller.payCode
  await expect.poll(loaded).toBe(true)
  const { payCode } = controller
  await answer(chargeCard, { cardNo: '1', walletId: 2, cardBalance: '7.50' })
  await answer('/v2/qrCode/card', { code: 'new' })
  controller.reloadIfStale()
  markPaymentTime()
  controller.reloadIfStale()
  await expect.poll(() => controller.payCode).toBe('new')
  expect(payCode).toMatch(/^8460/)
  expect(controller.card).toMatchObject({ walletId: '2', cardBalance: '7.50' })
  expect(await sent(chargeCard)).toHaveLength(2)
  await expect.poll(async () => (await sent('/v1/card/logs')).at(-1)!.query).toEqual({ walletId: '2' })
})

test.each([{ status: 500 }, { body: { code: 200, data: { cardBalance: 5, cardNo: '1' } } }])(
  'shows an error view without the card (%o)',
  async (failure) => {
    await around.backend.answer({ path: chargeCard, ...failure })
    const { controller } = await openController(WalletController, '/wallet')
    expect(controller.loadingStatus).toBe(QVLoadingStatus.failed)
    await controller.loadAndMarkCompleted()
    expect(controller.loadingStatus).toBe(QVLoadingStatus.completed)
  },
)

test.each([
  { steps: [], amount: '100' },
  { steps: ['500'], amount: '500' },
  { steps: ['500', 'typed 88.5'], amount: '88.5' },
  { steps: ['typed 88', '1000'], amount: '1000' },
  { steps: ['typed 12.'], amount: '12.' },
  { steps: ['typed 1,000'], amount: null },
  { steps: ['field'], amount: null },
])('recharges $amount after $steps', async ({ steps, amount }) => {
  const { controller } = await openController(ChargeController, '/chargeView')
  for (const step of steps) {
    const [what, typed] = step.split(' ')
    if (what === 'field' || typed) controller.amount.clearPresets()
    else controller.amount.select(step)
    if (typed) controller.amount.typed = typed
  }
  await controller.recharge()
  const cardNo = '846013800000000'
  expect(await sent(charge)).toEqual(amount ? [{ chargeAmount: amount, cardNo }] : [])
  expect(pages.current!.path).toBe(amount ? '/paymentPage' : '/chargeView')
  expect(toasts.at(-1)).toBe(amount ? undefined : '请输入金额')
})

test.each([
  ['0', false],
  [null, false],
  ['1', true],
  [true, true],
])('reads %o as an active membership card: %o', async (data, isCharged) => {
  await answer('/v1/card/isCharged', data)
  expect(await fetchIsCharged()).toBe(isCharged)
})
