import type { Address } from './account/addresses.ts'
import type { User } from './account/account.ts'
import { sampleCoupons, type Coupon } from './coupons/coupons.ts'
import type { Order } from './orders/orderSamples.ts'
import type { Review } from './reviews/reviews.ts'
import { samplePosts } from './feed/samplePosts.ts'
import type { StoredFile } from './media/uploads.ts'
import type { Wallet } from './wallet/wallet.ts'

/** Everything that changes while the app is used. */
export const newWorld = () => ({
  users: new Map<string, User>(),
  addresses: new Map<string, Address[]>(),
  coupons: new Map<string, Coupon[]>(),
  orders: new Map<string, Order[]>(),
  /** The newest first. */
  posts: samplePosts(),
  /** Whom each user follows. */
  followed: new Map<string, Set<string>>(),
  /** Of the merchants' departments, the newest first. */
  reviews: new Map<string, Review[]>(),
  /** What has been uploaded, by its name. */
  uploads: new Map<string, StoredFile>(),
  wallets: new Map<string, Wallet>(),
})
export type World = ReturnType<typeof newWorld>

export function couponsOf(world: World, user: User) {
  const coupons = world.coupons.get(user.userId) ?? sampleCoupons()
  world.coupons.set(user.userId, coupons)
  return coupons
}
