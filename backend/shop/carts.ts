import { isKnown } from '../account/people.ts'
import { take, takeAll } from '../orders/takes.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { makeGoods, shopNames } from './goods.ts'

export const goodsOf = inWorld(makeGoods)

export function findProduct(world: World, id: string) {
  const product = goodsOf(world).find((product) => product.id === id)
  if (!product) throw new Refusal(500, '商品已下架')
  return product
}

/** What somebody wants of a shop: one kind of a product, how many, and how it gets to them. */
export interface Wish {
  /** Of the line in the cart. */
  id?: string | null
  productId: string
  skuId: string
  count: number
  /** 0: fetched, 1: sent, -1: not said. */
  expressType: number
}

/** Takes what is meant out of the stock. */
export function stockFor(world: World, { productId, skuId, count }: Wish) {
  const product = findProduct(world, productId)
  const kind = product.kinds.find(({ id }) => id === skuId)
  if (!kind) throw new Refusal(500, '该规格已下架')
  return take(kind, 'stock', count, `“${product.name}”库存不足，仅剩${kind.stock}件`)
}

/** Refuses what nobody can have, also where several lines want the same. */
export const checkStock = (world: World, wishes: Wish[]) =>
  takeAll(wishes.map((wish) => stockFor(world, wish))).forEach((giveBack) => giveBack())

/** Lines as the app shows them, shop by shop. */
export function lineOf(world: World, wish: Wish) {
  const product = findProduct(world, wish.productId)
  const kind = product.kinds.find(({ id }) => id === wish.skuId)!
  const isSent = wish.expressType === 1
  return {
    id: wish.id,
    productId: product.id,
    productName: product.name,
    productImg: product.coverImg,
    skuId: kind.id,
    sku: kind.sku,
    skuImg: kind.skuImg,
    price: kind.price,
    count: wish.count,
    totalPrice: Math.round(kind.price * wish.count * 100) / 100,
    freight: isSent ? product.freight : 0,
    expressType: wish.expressType,
    address: isSent ? null : product.address,
    shopId: product.shopId,
  }
}
export type Line = ReturnType<typeof lineOf>

export const byShop = <L extends Line>(lines: L[]) =>
  [...new Set(lines.map(({ shopId }) => shopId))].map((shopId) => ({
    shopId,
    shopName: shopNames[shopId],
    lines: lines.filter((line) => line.shopId === shopId),
  }))

const sampleWishes = (): Wish[] => [
  { id: 'cart1', productId: '本地农家新米', skuId: '5千克装', count: 1, expressType: 1 },
  { id: 'cart2', productId: '秋收手工挂面', skuId: '标准装', count: 2, expressType: 0 },
  { id: 'cart3', productId: '周末鲜花束', skuId: '向日葵', count: 1, expressType: 0 },
]
const wishesOf = eachInWorld((userId) => (isKnown(userId) ? sampleWishes() : []))
export const cartOf = (call: Call) => wishesOf(call.world, signedIn(call).userId)

let lastId = 100

/** A line with an id gets its new count; any other comes on top of what is there of the same kind. */
export function saveWish(call: Call) {
  const wish = call.body as unknown as Wish
  const cart = cartOf(call)
  const isSame = (other: Wish) =>
    other.productId === wish.productId && other.skuId === wish.skuId && other.expressType === wish.expressType
  const known = cart.find(wish.id ? ({ id }) => id === wish.id : isSame)
  if (wish.id && !known) throw new Refusal(500, '商品已不在购物车')
  const count = wish.id ? wish.count : (known?.count ?? 0) + wish.count
  checkStock(call.world, [{ ...wish, count }])
  if (known) known.count = count
  else cart.unshift({ ...wish, id: `cart${++lastId}` })
}

export function dropWishes(call: Call, ids: string[]) {
  const cart = cartOf(call)
  cart.splice(0, cart.length, ...cart.filter(({ id }) => !ids.includes(id!)))
}
