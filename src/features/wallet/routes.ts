import type { Amount } from '@/data/records'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes, type Route } from '@/framework/navigation/routes'

export const walletPages = routes({
  card: { path: '/wallet', page: () => import('./card/WalletPage.vue'), guarded: true },
  balance: { path: '/walletNew', page: () => import('./balance/WalletNewPage.vue'), guarded: true },
  withdrawal: { path: '/walletWithdraw', page: () => import('./withdrawal/WithdrawPage.vue'), guarded: true },
  newBankCard: { path: '/addBank', page: () => import('./withdrawal/AddBankCardPage.vue'), guarded: true },
  recharge: {
    path: '/chargeView',
    page: () => import('./recharge/ChargePage.vue'),
    guarded: true,
    fromApp: ['cardNo'],
  },
  cashier: {
    path: '/paymentPage',
    page: () => import('./cashier/CashierPage.vue'),
    guarded: true,
    fromApp: ['nextRoute', 'nextRouteOnlySuccess', 'amount'],
  },
})

export const openWallet = () => walletPages.balance.open()
export const openWithdrawal = () => walletPages.withdrawal.open()
export const openNewBankCard = () => walletPages.newBankCard.open()

/** Without a number the user's own card is topped up. */
export const openRecharge = (cardNo?: string | null) => walletPages.recharge.open({ cardNo })

interface Payment extends Placing {
  /** Takes the cashier's place at the end. */
  next?: Route | null
  /** What the user has agreed to pay. */
  amount?: Amount
}

/** Has an order paid. */
export const openCashier = (orderNo: string | null, { next, amount, ...placing }: Payment = {}) =>
  walletPages.cashier.open({ orderNo, nextRoute: next?.path, amount }, placing)

/** The page in `next` follows only a payment; whoever doesn't pay comes back. */
export const openCashierAndReturn = (orderNo: string, next: Route) =>
  walletPages.cashier.open({ orderNo, nextRoute: next.path, nextRouteOnlySuccess: '1' })

/** For a recharge, which ends on the card that it has filled. */
export const openCashierForCard = (orderNo: string | null) => openCashier(orderNo, { next: walletPages.card })
