import type { Preview } from '@/framework/navigation/pageRoute'
import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import type { FoodPlace } from './foodPlace'

const dishPage = () => import('./dish/FoodProductDetailPage.vue')

export const foodPages = routes({
  takeoutShop: { path: '/takeOuthome', page: () => import('./takeout/TakeoutHomePage.vue'), guarded: true },
  takeoutDish: { path: '/takeOutProductDetail', page: dishPage, guarded: true },
  takeoutCheckout: {
    path: '/takeOutCheckOut',
    page: () => import('./takeout/TakeoutCheckoutPage.vue'),
    guarded: true,
  },
  tableMenu: { path: '/orderFoodhome', page: () => import('./table/DineInMenuPage.vue'), guarded: true },
  tableDish: { path: '/orderFoodProductDetail', page: dishPage, guarded: true },
  tableCheckout: {
    path: '/orderFoodCheckOut',
    page: () => import('./table/DineInCheckoutPage.vue'),
    guarded: true,
  },
  tableFinish: {
    path: '/orderFoodFinish',
    page: () => import('./table/DineInFinishPage.vue'),
    guarded: true,
  },
  tableOrder: {
    path: '/orderFoodMenuDetail',
    page: () => import('./table/DineInMenuDetailPage.vue'),
    guarded: true,
  },
})

type DishInput = {
  id: string | null
  shopId: string | null
  menuId: string | null
  menuName: string | null
}

export const openTakeoutShop = (id: string | null) => foodPages.takeoutShop.open({ id })
export const openTakeoutDish = (input: DishInput) => foodPages.takeoutDish.open(input)

export const openDish = ({ isEatInShop }: FoodPlace, input: DishInput, preview: Preview) =>
  (isEatInShop ? foodPages.tableDish : foodPages.takeoutDish).open(input, { preview })
export const isTableDish = (path: string) => path === foodPages.tableDish.path

export const openCheckout = ({ isEatInShop, shopId: id }: FoodPlace) =>
  (isEatInShop ? foodPages.tableCheckout : foodPages.takeoutCheckout).open({ id })

export const openTableMenu = (id: string, placing: Placing) =>
  foodPages.tableMenu.open({ id, type: '1' }, placing)
export const openTableFinish = (id: string, placing: Placing) => foodPages.tableFinish.open({ id }, placing)
export const openTableOrder = (id: string, placing: Placing) => foodPages.tableOrder.open({ id }, placing)

/** Pages that are replaced once the table's order has been submitted. */
export const orderingPaths = [foodPages.tableMenu, foodPages.tableDish, foodPages.tableCheckout].map(
  ({ path }) => path,
)
