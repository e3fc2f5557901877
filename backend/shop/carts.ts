/*
 * Keeps the users' shopping carts and checks them against the stock. Cart items hold only ids, a
 * count and the way of delivery; `lineOf` looks up the name and price in the world's products, and
 * `byShop` groups the resulting lines. `saveItem` and `removeItems` edit the array that `cartOf`
 * returns in place, since a new array would never reach the stored cart.
 */
import { isKnown } from '../account/people.ts'
import { take, takeAll } from '../orders/takes.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { sampleProducts, shopNames } from './goods.ts'

export const goodsOf = inWorld(sampleProducts)

export function findProduct(world: World, id: string) {
  const product = goodsOf(world).find((product) => product.id === id)
  if (!product) throw new Refusal(500, '商品已下架')
  return product
}

export interface CartItem {
  id?: string | null
  productId: string
  skuId: string
  count: number
  /** 0: pickup, 1: delivery, -1: not chosen. */
  expressType: number
}

/**
 * Refuses an unknown product or variant and leaves a short stock to `take`. `checkStock` takes the
 * stock of all items and gives it straight back, so lines of 1 and 2 pieces of the same variant
 * fail together on a stock of 2.
 */
export function stockFor(world: World, { productId, skuId, count }: CartItem) {
  const product = findProduct(world, productId)
  const variant = product.variants.find(({ id }) => id === skuId)
  if (!variant) throw new Refusal(500, '该规格已下架')
  return take(variant, 'stock', count, `“${product.name}”库存不足，仅剩${variant.stock}件`)
}

/** Throws if the stock isn't enough for all items together. */
export const checkStock = (world: World, items: CartItem[]) =>
  takeAll(items.map((item) => stockFor(world, item))).forEach((giveBack) => giveBack())

export function lineOf(world: World, item: CartItem) {
  const product = findProduct(world, item.productId)
  // The variant has to exist; unlike `stockFor`, this has no refusal for a missing one.
  const variant = product.variants.find(({ id }) => id === item.skuId)!
  // A choice of -1 is treated like pickup here: no freight, and the pickup address is given.
  const isSent = item.expressType === 1
  return {
    id: item.id,
    productId: product.id,
    productName: product.name,
    productImg: product.coverImg,
    skuId: variant.id,
    sku: variant.sku,
    skuImg: variant.skuImg,
    price: variant.price,
    count: item.count,
    totalPrice: Math.round(variant.price * item.count * 100) / 100,
    freight: isSent ? product.freight : 0,
    expressType: item.expressType,
    address: isSent ? null : product.address,
    shopId: product.shopId,
  }
}
export type Line = ReturnType<typeof lineOf>

/**
 * Shops come in the order of their first line, and lines keep their order within a shop.
 */
export const byShop = <L extends Line>(lines: L[]) =>
  [...new Set(lines.map(({ shopId }) => shopId))].map((shopId) => ({
    shopId,
    shopName: shopNames[shopId],
    lines: lines.filter((line) => line.shopId === shopId),
  }))

/**
 * A function, so that each cart gets items of its own; `saveItem` changes their `count`.
 */
const sampleItems = (): CartItem[] => [
  { id: 'cart1', productId: '本地农家新米', skuId: '5千克装', count: 1, expressType: 1 },
  { id: 'cart2', productId: '秋收手工挂面', skuId: '标准装', count: 2, expressType: 0 },
  { id: 'cart3', productId: '周末鲜花束', skuId: '向日葵', count: 1, expressType: 0 },
]
const itemsOf = eachInWorld((userId) => (isKnown(userId) ? sampleItems() : []))
export const cartOf = (call: Call) => itemsOf(call.world, signedIn(call).userId)

/**
 * Shared by all carts. New ids start with cart101 and so stay apart from the samples.
 */
let lastId = 100

/** Sets the count of the line with this id. Without an id, adds to a line of the same product. */
export function saveItem(call: Call) {
  const item = call.body as unknown as CartItem
  const cart = cartOf(call)
  const isSame = (other: CartItem) =>
    other.productId === item.productId && other.skuId === item.skuId && other.expressType === item.expressType
  const known = cart.find(item.id ? ({ id }) => id === item.id : isSame)
  if (item.id && !known) throw new Refusal(500, '商品已不在购物车')
  // With an id, a count of 3 means 3; without one, 3 added to a line of 2 gives 5.
  const count = item.id ? item.count : (known?.count ?? 0) + item.count
  // Checks the resulting count before anything changes, so a refusal leaves the cart as it was.
  checkStock(call.world, [{ ...item, count }])
  if (known) known.count = count
  else cart.unshift({ ...item, id: `cart${++lastId}` })
}

export function removeItems(call: Call, ids: string[]) {
  const cart = cartOf(call)
  // The filter is evaluated before `splice` empties the array. Ids that aren't in the cart are
  // ignored.
  cart.splice(0, cart.length, ...cart.filter(({ id }) => !ids.includes(id!)))
}
