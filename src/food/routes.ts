import type { Placing } from '@/framework/navigation/pageStack'
import { routes } from '@/framework/navigation/routes'
import type { FoodPlace } from './foodPlace'

const dishPage = () => import('./dish/FoodProductDetailPage.vue')

const [takeoutShop, takeoutDish, takeoutCheckout] = routes(
  { path: '/takeOuthome', page: () => import('./takeout/TakeoutHomePage.vue'), guarded: true },
  { path: '/takeOutProductDetail', page: dishPage, guarded: true },
  { path: '/takeOutCheckOut', page: () => import('./takeout/TakeoutCheckoutPage.vue'), guarded: true },
)
const [tableMenu, tableDish, tableCheckout, tableFinish, tableOrder] = routes(
  { path: '/orderFoodhome', page: () => import('./table/DineInMenuPage.vue'), guarded: true },
  { path: '/orderFoodProductDetail', page: dishPage, guarded: true },
  { path: '/orderFoodCheckOut', page: () => import('./table/DineInCheckoutPage.vue'), guarded: true },
  { path: '/orderFoodFinish', page: () => import('./table/DineInFinishPage.vue'), guarded: true },
  { path: '/orderFoodMenuDetail', page: () => import('./table/DineInMenuDetailPage.vue'), guarded: true },
)
export const foodRoutes = [
  takeoutShop,
  takeoutDish,
  takeoutCheckout,
  tableMenu,
  tableDish,
  tableCheckout,
  tableFinish,
  tableOrder,
]

type DishInput = {
  id: string | null
  shopId: string | null
  /** The category of the menu from which it is chosen. */
  menuId: string | null
  menuName: string | null
}

export const openTakeoutShop = (id: string | null) => takeoutShop.open({ id })
export const openTakeoutDish = (input: DishInput) => takeoutDish.open(input)

/** The page of a dish, to be chosen for the user or for the table. */
export const openDish = ({ isEatInShop }: FoodPlace, input: DishInput) =>
  (isEatInShop ? tableDish : takeoutDish).open(input)
export const isTableDish = (path: string) => path === tableDish.path

export const openCheckout = ({ isEatInShop, shopId: id }: FoodPlace) =>
  (isEatInShop ? tableCheckout : takeoutCheckout).open({ id })

/** Whoever comes back from a table's order chooses more. */
export const openTableMenu = (id: string, placing: Placing) => tableMenu.open({ id, type: '1' }, placing)
export const openTableFinish = (id: string, placing: Placing) => tableFinish.open({ id }, placing)
export const openTableOrder = (id: string, placing: Placing) => tableOrder.open({ id }, placing)

/** The pages on which a table chooses, until its order has gone to the kitchen. */
export const choosingPaths = [tableMenu, tableDish, tableCheckout].map(({ path }) => path)
