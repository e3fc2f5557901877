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

/** Without a number it recharges the user's own card. */
export const openRecharge = (cardNo?: string | null) => walletPages.recharge.open({ cardNo })

interface Payment extends Placing {
  /** Replaces the cashier at the end, whether the order is paid or not. */
  next?: Route | null
  /** Amount shown to the user. The cashier asks before it takes more. */
  amount?: Amount
}

export const openCashier = (orderNo: string | null, { next, amount, ...placing }: Payment = {}) =>
  walletPages.cashier.open({ orderNo, nextRoute: next?.path, amount }, placing)

/** Opens `next` only after a payment. */
export const openCashierAndReturn = (orderNo: string, next: Route) =>
  walletPages.cashier.open({ orderNo, nextRoute: next.path, nextRouteOnlySuccess: '1' })

export const openCashierForCard = (orderNo: string | null) => openCashier(orderNo, { next: walletPages.card })
