import { apiGet, apiPost } from '@/net/apiClient'
import { pagedData, type PageQuery } from '@/data/paging'
import { amount, id, lenient, record, type RecordOf } from '@/data/records'
import { WalletRecord } from './walletRecords'

/** What the platform holds for the user: money received and refunds. */
export const WalletInfo = record({ amount: lenient(amount), id: lenient(id) })
export type WalletInfo = RecordOf<typeof WalletInfo>

export const fetchWalletInfo = () => apiGet('/v2/wallet/info').then(WalletInfo.fromJson)

export const fetchWalletLogs = (query: PageQuery, signal?: AbortSignal) =>
  apiPost('/v2/wallet/logs', { data: query, signal }).then(pagedData(WalletRecord))
