import { asSent, withDecimal } from '@/data/amounts'
import type { Amount } from '@/data/records'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { offerPrice } from '../offerPrice'
import { openPackagePurchase, openVoucherPurchase } from '../routes'
import OfferSheet from './OfferSheet.vue'
import type { RestaurantPackage, RestaurantVoucher } from './restaurantRecords'

/** A voucher or a set meal. */
export interface Offer {
  title: string | null
  /** When it is available. */
  note: string | null
  labels: string[]
  picture: string | null
  price: Amount | null
  shortPrice: string
  soldNum: number | null
  content: string | null
  buy: () => unknown
}

export const voucherOffer = (voucher: RestaurantVoucher): Offer => ({
  ...voucher,
  note: null,
  labels: voucher.labelList ?? [],
  picture: voucher.iconPicture,
  shortPrice: offerPrice(voucher.price, asSent),
  buy: () => openVoucherPurchase(voucher.id),
})

export const packageOffer = (meal: RestaurantPackage): Offer => ({
  ...meal,
  title: meal.packageName,
  note: meal.label,
  labels: meal.labelList ?? [],
  picture: meal.coverImg,
  shortPrice: offerPrice(meal.price, withDecimal),
  buy: () => openPackagePurchase(meal.id),
})

export async function showOffer(offer: Offer) {
  if (await showAppBottomSheet(OfferSheet, { offer })) await offer.buy()
}
