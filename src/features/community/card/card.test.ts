import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { signInAs, useBackend } from '@/net/testBackend'
import { userSession } from '@/session/session'
import { CommunityBuyCardController } from './CommunityBuyCardController'
import { CommunityBuyRechargeController } from './CommunityBuyRechargeController'

const around = useBackend()
const [purchase, recharge, cashier] = ['/communityBuyCard', '/communityBuyRecharge', '/paymentPage']
useTestPages(purchase, recharge, cashier)

const userWithoutCard = '13800000001'
const charge = '/v1/card/createChargeOrder'
const sent = async (path = charge) => (await around.backend.requests(path)).map(({ body }) => body)
const cashierOrder = () => pages.current!.path === cashier && pages.current!.text('orderNo')
const answer = (path: string, data: unknown) => around.backend.answer({ path, body: { code: 200, data } })

test('reuses the unpaid order when the user returns from the cashier and tries again', async () => {
  signInAs(userWithoutCard)
  const { controller } = await openController(CommunityBuyCardController, purchase)
  expect(userSession.currentUser.cardBalance).toBe(0)
  await controller.openCard()
  const orderNo = cashierOrder()
  expect(orderNo).toBeTruthy()
  pages.current!.close(true)
  await controller.openCard()
  expect([cashierOrder(), await sent()]).toEqual([
    orderNo,
    [{ chargeAmount: '200.0', cardNo: `8460${userWithoutCard}` }],
  ])
})

test('opens the top-up page if the card was bought meanwhile', async () => {
  const { controller } = await openController(CommunityBuyCardController, purchase)
  await answer('/v1/card/isCharged', true)
  await controller.openCard()
  expect([pages.current!.path, await sent()]).toEqual([recharge, []])
})

test('loads a missing price on the tap, and orders nothing without it', async () => {
  signInAs(userWithoutCard)
  const rights = '/v1/card/chargeCardRights'
  await around.backend.answer({ path: rights, times: 2, status: 500 })
  const { controller } = await openController(CommunityBuyCardController, purchase)
  await expect(controller.openCard()).rejects.toThrow()
  expect(await sent()).toEqual([])
  await answer(rights, { firstChargeAmt: 99 })
  await controller.openCard()
  expect(await sent()).toMatchObject([{ chargeAmount: '99.0' }])
})

test('doesn’t open the cashier after the page was closed', async () => {
  const { controller } = await openController(CommunityBuyRechargeController, recharge)
  await around.backend.answer({ path: charge, delay: 300 })
  const ordering = controller.recharge()
  await expect.poll(() => sent()).toHaveLength(1)
  controller.page.close()
  await ordering
  expect(pages.current!.path).toBe('/')
})

test.each([
  { does: 'keeps the first preset', amount: '100' },
  { does: 'types an amount', typed: '250', amount: '250' },
  { does: 'types, then taps a preset', typed: '250', preset: '500', amount: '500' },
  { does: 'types a comma', typed: '1,000', amount: undefined },
])('charges $amount if the user $does', async ({ typed, preset, amount }) => {
  const { controller } = await openController(CommunityBuyRechargeController, recharge)
  if (typed) {
    controller.amount.clearPresets()
    controller.amount.typed = typed
  }
  if (preset) controller.amount.select(preset)
  await controller.recharge()
  expect((await sent()).map(({ chargeAmount }) => chargeAmount)).toEqual(amount ? [amount] : [])
})

test('reloads the balance with the records, also after a failure', async () => {
  const card = '/v1/card/getChargeCard'
  await around.backend.answer({ path: card, status: 500 })
  const { controller } = await openController(CommunityBuyRechargeController, recharge)
  expect([controller.card, controller.items]).toEqual([null, []])
  await controller.loadList({ refresh: true })
  await controller.loadList()
  expect((await sent('/v1/card/logs')).map(({ currentPage, query }) => [currentPage, query])).toEqual([
    [1, { walletId: 'card13800000000', type: '1' }],
  ])
  await answer(card, { cardNo: '1', walletId: 'card13800000000', walletVO: { amount: 700 } })
  await controller.refreshSilentlyFromStart()
  expect(controller.card?.walletVO?.amount).toBe(700)
})
