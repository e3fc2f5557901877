/*
 * Fetches a voucher or a set meal and brings both into the shape of `PurchaseItem`, so that the
 * checkout needn't know their different field names. Each answer is read with a record of its own
 * and then renamed.
 */
import { amount, id, record, required, text, whole, type Amount } from '@/data/records'
import { apiPost } from '@/net/apiClient'

export interface PurchaseItem {
  id: string | null
  title: string | null
  picture: string | null
  price: Amount
  stock: number | null
  maxCount: number | null
  /** The restaurant whose coupons apply; null if none do. */
  restaurantId: string | null
}

// Without a price the page fails to load, so that nothing can be ordered.
const SoldVoucher = record({
  id,
  title: text,
  iconPicture: text,
  price: required(amount),
  leftNum: whole,
  maxLimit: whole,
})
const SoldPackage = record({
  id,
  packageName: text,
  coverImg: text,
  price: required(amount),
  stock: whole,
  restaurantId: id,
})

/**
 * The null `restaurantId` keeps the checkout from looking for coupons for a voucher.
 */
export const fetchCouponInfo = (id: string): Promise<PurchaseItem> =>
  apiPost('/v2/coupon/info', { data: { id }, read: SoldVoucher }).then(
    ({ iconPicture: picture, leftNum: stock, maxLimit: maxCount, ...voucher }) => ({
      ...voucher,
      picture,
      stock,
      maxCount,
      restaurantId: null,
    }),
  )

/**
 * The record of a meal has no separate limit, so its stock also serves as `maxCount`.
 */
export const fetchPackageInfo = (id: string): Promise<PurchaseItem> =>
  apiPost('/v2/package/info', { data: { id }, read: SoldPackage }).then(
    ({ packageName: title, coverImg: picture, ...meal }) => ({
      ...meal,
      title,
      picture,
      maxCount: meal.stock,
    }),
  )
