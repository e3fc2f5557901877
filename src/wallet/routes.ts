import type { Placing } from '@/framework/navigation/pageStack'
import { routes, type Route } from '@/framework/navigation/routes'

const [card, balance, withdrawal, newBankCard, recharge, cashier] = routes(
  { path: '/wallet', page: () => import('./card/WalletPage.vue'), guarded: true },
  { path: '/walletNew', page: () => import('./balance/WalletNewPage.vue'), guarded: true },
  { path: '/walletWithdraw', page: () => import('./withdrawal/WithdrawPage.vue'), guarded: true },
  { path: '/addBank', page: () => import('./withdrawal/AddBankCardPage.vue'), guarded: true },
  {
    path: '/chargeView',
    page: () => import('./recharge/ChargePage.vue'),
    guarded: true,
    fromApp: ['cardNo'],
  },
  {
    path: '/paymentPage',
    page: () => import('./cashier/CashierPage.vue'),
    guarded: true,
    fromApp: ['nextRoute', 'nextRouteOnlySuccess'],
  },
)
export const walletRoutes = [card, balance, withdrawal, newBankCard, recharge, cashier]

export const openWallet = () => balance.open()
export const openWithdrawal = () => withdrawal.open()
export const openNewBankCard = () => newBankCard.open()

/** Without a number the user's own card is topped up. */
export const openRecharge = (cardNo?: string | null) => recharge.open({ cardNo })

/** Has an order paid. The page in `next` takes the cashier's place at the end. */
export const openCashier = (orderNo: string | null, next?: Route, placing?: Placing) =>
  cashier.open({ orderNo, nextRoute: next?.path }, placing)

/** The page in `next` follows only a payment; whoever doesn't pay comes back. */
export const openCashierAndReturn = (orderNo: string, next: Route) =>
  cashier.open({ orderNo, nextRoute: next.path, nextRouteOnlySuccess: '1' })

/** For a recharge, which ends on the card that it has filled. */
export const openCashierForCard = (orderNo: string | null) => openCashier(orderNo, card)
