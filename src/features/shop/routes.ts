import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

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

/** As a card has it that was tapped, or only by its id. */
interface KnownProduct {
  id: string | null
  coverImg?: string | null
  name?: string | null
  /** The kind that is chosen at first, and how it is delivered. */
  skuId?: string | null
  expressType?: number | null
}

export function openProduct(product: KnownProduct, placing?: Placing) {
  const { id, skuId, expressType, coverImg: picture, name: title } = product
  return shopPages.product.open({ id, skuId, expressType }, { ...placing, preview: { picture, title } })
}

/** Cart and product lead to each other; so each is open only once. */
export function openProductOfCart(product: KnownProduct) {
  removeRouteFromHistory(shopPages.product.path)
  return openProduct(product)
}
export function openCart() {
  removeRouteFromHistory(shopPages.cart.path)
  return shopPages.cart.open()
}

/** How many of one kind are to be bought, without the cart. */
export interface Purchase {
  productId: string | null
  skuId: string | null
  count: number
  expressType: number
}
export const openCheckOutOf = (purchase: Purchase) => shopPages.checkout.open({ type: '1', ...purchase })

/** For lines of the cart. */
export const openCheckOutOfCart = (cids: string[], placing: Placing) =>
  shopPages.checkout.open({ type: '2', cids: cids.join() }, placing)

export const openShopSearch = (placing?: Placing) => shopPages.search.open({}, placing)
export const openProductList = (input: { cid?: string; searchWords?: string }, placing?: Placing) =>
  shopPages.products.open(input, placing)
