import { apiPost } from '@/net/apiClient'
import { existing } from '@/data/records'
import { pagedData, type PageQuery } from '@/data/paging'
import { CouponOrder, MyCouponItem } from './couponRecords'

export const fetchMyCoupons = (query: PageQuery) =>
  apiPost('/v2/coupon/order/page', { data: query, read: pagedData(MyCouponItem) })

export const fetchCouponOrder = (orderNo: string) =>
  apiPost('/v2/coupon/order/info', { data: { orderNo }, read: existing(CouponOrder) })
