import { amount, id, record, required, text, whole, type Amount } from '@/data/records'
import { apiPost } from '@/net/apiClient'

/** What is about to be bought. */
export interface PurchaseItem {
  id: string | null
  title: string | null
  picture: string | null
  price: Amount
  stock: number | null
  /** The most that one order can have. */
  most: number | null
  /** Whose coupons lower the price; null where none do. */
  restaurantId: string | null
}

// Nothing is sold for a price that nobody knows.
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

export const fetchCouponInfo = (id: string): Promise<PurchaseItem> =>
  apiPost('/v2/coupon/info', { data: { id }, read: SoldVoucher }).then(
    ({ iconPicture: picture, leftNum: stock, maxLimit: most, ...voucher }) => ({
      ...voucher,
      picture,
      stock,
      most,
      restaurantId: null,
    }),
  )

export const fetchPackageInfo = (id: string): Promise<PurchaseItem> =>
  apiPost('/v2/package/info', { data: { id }, read: SoldPackage }).then(
    ({ packageName: title, coverImg: picture, ...meal }) => ({ ...meal, title, picture, most: meal.stock }),
  )
