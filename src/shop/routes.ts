import { removeRouteFromHistory } from '@/framework/navigation/routeHistory'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'

const [product, cart, checkout] = routes(
  { path: '/shopProductDetail', page: () => import('./product/ShopProductDetailPage.vue') },
  { path: '/shopCart', page: () => import('./cart/ShopCartPage.vue'), guarded: true },
  { path: '/shopCheckOut', page: () => import('./checkout/ShopCheckOutPage.vue'), guarded: true },
)
const [home, search, products] = routes(
  { path: '/shopHome', page: () => import('./home/ShopHomePage.vue') },
  { path: '/shopSearch', page: () => import('./search/ShopSearchPage.vue'), transition: 'quickSlide' },
  { path: '/shopPorductList', page: () => import('./list/ShopProductListPage.vue') },
)
export const shopRoutes = [product, cart, checkout, home, search, products]

interface ProductInput {
  id: string | null
  /** The kind that is chosen at first, and how it is delivered. */
  skuId?: string | null
  expressType?: number | null
}

export const openProduct = (input: ProductInput, placing?: Placing) => product.open({ ...input }, placing)

/** Cart and product lead to each other; so each is open only once. */
export function openProductOfCart(input: ProductInput) {
  removeRouteFromHistory(product.path)
  return openProduct(input)
}
export function openCart() {
  removeRouteFromHistory(cart.path)
  return cart.open()
}

/** How many of one kind are to be bought, without the cart. */
export interface Purchase {
  productId: string | null
  skuId: string | null
  count: number
  expressType: number
}
export const openCheckOutOf = (purchase: Purchase) => checkout.open({ type: '1', ...purchase })

/** For lines of the cart. */
export const openCheckOutOfCart = (cids: string[], placing: Placing) =>
  checkout.open({ type: '2', cids: cids.join() }, placing)

export const openShopSearch = (placing?: Placing) => search.open({}, placing)
export const openProductList = (input: { cid?: string; searchWords?: string }, placing?: Placing) =>
  products.open(input, placing)
