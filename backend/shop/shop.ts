/*
 * Answers requests for goods, categories, the cart and shop orders, and keeps no state of its own.
 * Product lookups go through the world of the call, while cart changes and orders are handed over
 * to functions that get the whole call. For the cart page, stored items first become full lines,
 * which are then grouped by shop and sent under the key `cartList`.
 */
import { sharedPage } from '../app/webPages.ts'
import type { Feature } from '../feature.ts'
import { reviewsOf } from '../reviews/reviews.ts'
import { pageOf, type Call } from '../routes.ts'
import { byShop, cartOf, removeItems, findProduct, goodsOf, lineOf, saveItem } from './carts.ts'
import { categories, type Product } from './goods.ts'
import { confirmOrder, createOrder } from './shopOrders.ts'

/**
 * Comparators by the `sortType` of the request. 1 treats products as equal, and because sorting is
 * stable they keep the order of the goods list.
 */
const sortOrders: Record<number, (a: Product, b: Product) => number> = {
  1: () => 0,
  2: (a, b) => b.soldNum - a.soldNum,
  3: (a, b) => a.showPrice - b.showPrice,
  4: (a, b) => b.showPrice - a.showPrice,
}

function products({ world, body }: Call) {
  const { isRecommend, name, codeNode, sortType } = body.query as {
    isRecommend: number
    name: string | null
    codeNode: string | null
    sortType: number
  }
  // The dash added to both codes makes the prefix end at a whole step of the category path: "1-2"
  // becomes "1-2-", which matches "1-2-5-" but not "1-20-". Without a code the prefix is empty and
  // fits every product, just as a null name does.
  const found = goodsOf(world).filter(
    (product) =>
      (!isRecommend || product.isRecommend) &&
      product.name.includes(name ?? '') &&
      `${product.categoryNode}-`.startsWith(codeNode ? `${codeNode}-` : ''),
  )
  return pageOf(found.toSorted(sortOrders[sortType]), body)
}

export const shop: Feature = {
  routes: {
    'POST /v2/shop/product/page': products,
    'POST /v2/shop/product/info': ({ world, body }) => {
      const product = findProduct(world, body.id)
      return { ...product, evaluationNum: reviewsOf(world, product.shopId).length }
    },
    'GET /web/goods': ({ world, query }) => {
      const { id, name, showPrice, content } = findProduct(world, query.id)
      return sharedPage(name, { 价格: `￥${showPrice}` }, content, `/shopProductDetail?id=${id}`)
    },
    'POST /v2/product/sku/listByParams': ({ world, body }) => findProduct(world, body.productId).variants,
    'POST /v2/product/category/tree': ({ body }) =>
      categories.filter(({ codeNode }) => !body.codeNode || String(body.codeNode).split('-')[0] === codeNode),
    'GET /v2/shoppingcart/count': (call) => cartOf(call).length,
    'POST /v2/shoppingcart/pageV3': (call) =>
      byShop(cartOf(call).map((item) => lineOf(call.world, item))).map(({ lines, ...shop }) => ({
        ...shop,
        cartList: lines,
      })),
    'POST /v2/shoppingcart/saveOrUpdate': saveItem,
    'POST /v2/shoppingcart/delete': (call) => removeItems(call, String(call.body.ids).split(',')),
    'POST /v2/shop/order/confirm': confirmOrder,
    'POST /v2/shop/order/createOrder': createOrder,
  },
  links: { 购物首页: '/shopHome', 有缺货和下架规格的商品: '/shopProductDetail?id=澄川里帆布围裙' },
}
