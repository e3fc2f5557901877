import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, lenient, record, type RecordOf } from '@/data/records'
import { WalletRecord } from './walletRecords'

/** The user's balance on the platform: money received and refunds. */
export const WalletInfo = record({ amount: lenient(amount), id: lenient(id) })
export type WalletInfo = RecordOf<typeof WalletInfo>

export const fetchWalletInfo = () => apiGet('/v2/wallet/info', { read: WalletInfo })

export const withdrawalsOnly = { bizId: 'BALANCEWITHDRAWAL' }

export const fetchWalletLogs = (query: PageQuery) =>
  apiPost('/v2/wallet/logs', { data: query, read: pagedData(WalletRecord) })
