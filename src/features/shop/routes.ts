/*
 * Registers the shop's pages and offers functions that open them with the right arguments. Callers
 * pass products, purchases or cart ids, and the functions turn these into page arguments. The
 * checkout serves two origins, which it can tell apart by the type argument.
 */
import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

/**
 * The pages are imported on demand, when their page function is called.
 */
export const shopPages = routes({
  product: { path: '/shopProductDetail', page: () => import('./product/ShopProductDetailPage.vue') },
  cart: { path: '/shopCart', page: () => import('./cart/ShopCartPage.vue'), guarded: true },
  checkout: { path: '/shopCheckOut', page: () => import('./checkout/ShopCheckOutPage.vue'), guarded: true },
  home: { path: '/shopHome', page: () => import('./home/ShopHomePage.vue') },
  search: {
    path: '/shopSearch',
    page: () => import('./search/ShopSearchPage.vue'),
    transition: 'quickSlide',
  },
  products: { path: '/shopPorductList', page: () => import('./list/ShopProductListPage.vue') },
})

/**
 * A product as far as the caller knows it. The id, variant and delivery type become page
 * arguments, while picture and name are only passed on as a preview.
 */
interface KnownProduct {
  id: string | null
  coverImg?: string | null
  name?: string | null
  skuId?: string | null
  expressType?: number | null
}

export function openProduct(product: KnownProduct, placing?: Placing) {
  const { id, skuId, expressType, coverImg: picture, name: title } = product
  // The preview comes after the spread, so it replaces one given in the placing.
  return shopPages.product.open({ id, skuId, expressType }, { ...placing, preview: { picture, title } })
}

/** The cart and the product page open each other, so an older instance is removed from the stack. */
export function openProductOfCart(product: KnownProduct) {
  // Has to happen before the new page is opened, since the removal goes by path and the new page
  // has the same path.
  removeRouteFromHistory(shopPages.product.path)
  return openProduct(product)
}
export function openCart() {
  removeRouteFromHistory(shopPages.cart.path)
  return shopPages.cart.open()
}

export interface Purchase {
  productId: string | null
  skuId: string | null
  count: number
  expressType: number
}
/**
 * Type 1 carries a single purchase in its arguments, whereas type 2 below carries cart ids.
 */
export const openCheckOutOf = (purchase: Purchase) => shopPages.checkout.open({ type: '1', ...purchase })

/**
 * The ids travel as one string: ['7', '9'] becomes "7,9".
 */
export const openCheckOutOfCart = (cartIds: string[]) =>
  shopPages.checkout.open({ type: '2', cids: cartIds.join() })

export const openShopSearch = (placing?: Placing) => shopPages.search.open({}, placing)
export const openProductList = (input: { cid?: string; searchWords?: string }, placing?: Placing) =>
  shopPages.products.open(input, placing)
