import { expect, test, vi } from 'vitest'
import { answerQuestion, openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { AddBankCardController } from './AddBankCardController'
import { applyBindBankCard, transferToBankCard } from './bankCards'
import { WithdrawController } from './WithdrawController'

vi.mock('@/framework/timing/wait', () => ({ wait: async () => {} }))

const around = useBackend()
useTestPages('/walletWithdraw', '/addBank', '/customWebView')

const list = '/v1/allinpay/card/list'
const contract = '/v1/allinpay/signContractState'
const transfer = '/v2/wallet/transfer'
const open = () => openController(WithdrawController, '/walletWithdraw')
const sent = async (path: string) => await around.backend.requests(path)

/** Opens the page for a user with one card, a signed contract and a balance of 891. */
async function openReady() {
  const identityNo = '440100199001011234'
  await applyBindBankCard({ name: '林小满', cardNo: '6222021234567890', phone: '', identityNo })
  await fetch(`${around.backend.url}/allinpay/contract/13800000000`, { method: 'POST' })
  return open()
}

test.each([
  { cards: [{ id: '1' }, { id: '2', isDef: 1 }], chosen: '2', made: [] },
  { cards: [{ id: 1 }, { id: 2 }], chosen: '1', made: ['1'] },
  { cards: [], chosen: undefined, made: [] },
])('selects the card $chosen of $cards', async ({ cards, chosen, made }) => {
  await around.backend.answer({ path: list, body: { code: 200, data: cards } })
  const { controller } = await open()
  expect(controller.chosenCard?.id).toBe(chosen)
  await expect
    .poll(async () => (await sent('/v1/allinpay/card/setDef')).map(({ query }) => query.id))
    .toEqual(made)
})

test('adds a bank card once although the response is lost', async () => {
  const add = '/v1/allinpay/applyBindBankCard'
  const { controller } = await openController(AddBankCardController, '/addBank')
  Object.assign(controller, { cardNo: '6222021234567890', name: '林小满', identityNo: '440100199001011234' })
  await around.backend.answer({ path: add, drop: 'answer' })
  await around.backend.answer({ path: list, status: 500 })
  await expect(controller.submit()).rejects.toThrow()
  await controller.submit()
  expect([controller.page.isOpen, toasts.at(-1), (await sent(add)).length]).toEqual([false, '添加成功', 1])
})

test('keeps the selected card while it exists, and a typed amount while the balance covers it', async () => {
  const cards = [{ id: '1', isDef: 1 }, { id: '2' }]
  await around.backend.answer({ path: list, times: 2, body: { code: 200, data: cards } })
  const { controller } = await open()
  expect(controller.amount).toBe('891')
  controller.selectWithdrawBankCard(controller.cards[1])
  controller.amount = '20'
  await controller.loadAndMarkCompleted()
  expect([controller.chosenCard?.id, controller.amount]).toEqual(['2', '20'])

  await around.backend.answer({ path: list, body: { code: 200, data: cards.slice(0, 1) } })
  await around.backend.answer({ path: '/v2/wallet/info', body: { code: 200, data: { amount: 12.5 } } })
  await controller.loadAndMarkCompleted()
  expect([controller.chosenCard?.id, controller.amount]).toEqual(['1', '12.5'])
  controller.amount = ''
  await controller.loadAndMarkCompleted()
  expect(controller.amount).toBe('')
})

test('finds a withdrawal in the wallet’s records after a lost response', async () => {
  const { controller } = await openReady()
  controller.amount = '20.1'
  await around.backend.answer({ path: transfer, drop: 'answer' })
  await controller.submit()
  expect([controller.page.isOpen, toasts.at(-1)]).toEqual([false, '提现申请提交成功'])
  expect(await sent(transfer)).toHaveLength(1)
})

test('asks before it repeats a withdrawal that may have arrived', async () => {
  const { controller } = await openReady()
  controller.amount = '20.1'
  await around.backend.answer({ path: transfer, drop: true })
  await expect(controller.submit()).rejects.toThrow()
  for (const [answer, requests] of [
    [false, 1],
    [true, 2],
  ] as const) {
    const submitted = controller.submit().catch(() => {})
    expect(await answerQuestion(answer)).toBe('上次提现的￥20.1可能还在处理')
    await submitted
    expect([controller.page.isOpen, (await sent(transfer)).length]).toEqual([!answer, requests])
  }
})

test('shows the new balance after a lost response, and keeps what the user types meanwhile', async () => {
  const { controller } = await openReady()
  controller.amount = '600'
  await around.backend.answer({ path: transfer, drop: 'answer' })
  await around.backend.answer({ path: '/v2/wallet/logs', status: 500 })
  await around.backend.answer({ path: '/v2/wallet/info', delay: 300 })
  await expect(controller.submit()).rejects.toThrow()
  controller.amount = ''
  await expect.poll(() => controller.available).toBe('291')
  expect([controller.amount, controller.limit]).toEqual(['', undefined])
  controller.amount = '600'
  await controller.loadAndMarkCompleted()
  expect(controller.amount).toBe('600')

  await around.backend.answer({ path: '/v2/wallet/logs', status: 500, times: 2 })
  const refused = controller.submit().catch(() => {})
  expect(await answerQuestion('仍要继续')).toBe('上次提现的￥600可能还在处理')
  await refused
  expect(toasts.at(-1)).toBe('可提现金额不足')
  const found = controller.submit()
  expect(await answerQuestion('知道了')).toBe('上次提现的￥600已提交')
  await found
  expect(controller.page.isOpen).toBe(false)
})

test('says that a withdrawal has arrived instead of reporting the next one as submitted', async () => {
  const { controller } = await openReady()
  controller.amount = '100'
  await around.backend.answer({ path: transfer, drop: 'answer' })
  await around.backend.answer({ path: '/v2/wallet/logs', status: 500 })
  await expect(controller.submit()).rejects.toThrow()
  const submitted = controller.submit()
  expect(await answerQuestion('再提一笔')).toBe('上次提现的￥100已提交')
  await submitted
  expect([controller.page.isOpen, (await sent(transfer)).length]).toEqual([false, 2])
})

test('sends nothing if a lower balance has reduced the amount since the tap', async () => {
  const { controller } = await openReady()
  await transferToBankCard(500, '6222 **** **** 7890')
  await around.backend.answer({ path: contract, delay: 300 })
  const submitted = controller.submit()
  await controller.loadAndMarkCompleted()
  await submitted
  expect([controller.amount, (await sent(transfer)).length]).toEqual(['391', 1])
})

test('keeps the amount while it is sent, even if the balance already lacks it', async () => {
  const { controller } = await openReady()
  controller.amount = '600'
  await around.backend.answer({ path: transfer, delay: 300 })
  await around.backend.answer({ path: '/v2/wallet/info', body: { code: 200, data: { amount: 291 } } })
  const submitted = controller.submit()
  await expect.poll(() => controller.isSending).toBe(true)
  await controller.loadAndMarkCompleted()
  expect([controller.amount, controller.limit]).toEqual(['600', '891'])
  await submitted
})

test('sends nothing after the user has left the page', async () => {
  const { controller } = await openReady()
  await around.backend.answer({ path: contract, delay: 300 })
  const submitted = controller.submit()
  controller.page.close()
  await submitted
  expect(await sent(transfer)).toEqual([])
})

test('can repeat a refused withdrawal', async () => {
  const { controller } = await openReady()
  controller.amount = '20'
  await around.backend.answer({ path: transfer, body: { code: 500, message: '不在提现时间内' } })
  await expect(controller.submit()).rejects.toThrow()
  expect(toasts.at(-1)).toBe('不在提现时间内')
  await controller.submit()
  expect((await sent(transfer)).map(({ body }) => body)).toEqual([
    { amount: 20, bankCardNo: '6222 **** **** 7890' },
    { amount: 20, bankCardNo: '6222 **** **** 7890' },
  ])
})

test('opens the contract instead of sending if it isn’t signed', async () => {
  const { controller } = await openReady()
  await around.backend.answer({ path: contract, body: { code: 200, data: false } })
  void controller.submit()
  await expect.poll(() => pages.routes.length).toBe(3)
  pages.routes.at(-1)!.close(true)
  await expect.poll(() => pages.current!.path).toBe('/customWebView')
  expect(pages.current!.text('url')).toMatch(/^http.*\/allinpay\/contract\//)
  expect(await sent(transfer)).toEqual([])
})
