import { apiGet } from '@/net/apiClient'
import { record, text, whole, type RecordOf } from '@/data/records'

/** The merchant scans it to mark an order, or one of its tickets, as used. */
export const WriteOffCode = record({
  /** Base64 image. */
  code: text,
  /** 0: can't be used now; 1: can be used. */
  status: whole,
})
export type WriteOffCode = RecordOf<typeof WriteOffCode>

export const fetchWriteOffCode = (orderNo: string, subOrderId?: string) =>
  apiGet('/v2/qrCode/orderV3', { params: { orderNo, subOrderId }, read: WriteOffCode })
