/*
 * Connects the food requests, socket messages and sample links to the handlers of the neighbouring
 * modules. Requests that alter a cart pass through one wrapper, which checks the sign-in first
 * and, for a table, pushes the cart afterwards. Creating an order splits on `isEatInShop`: a table
 * gets one shared bill, anything else a takeout order, and both answer with just the order number.
 */
import type { Feature } from '../feature.ts'
import { scoreOf } from '../reviews/reviews.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { cartOf, changeCart, emptyCart } from './carts.ts'
import { orderTakeout } from './foodOrders.ts'
import { menus } from './menus.ts'
import { pickupPoints, shops, timesFrom } from './shops.ts'
import { tableCodeRoutes, tables } from './tableCodes.ts'
import { appendState, billOf, orderMore, pushCart, submitDishes, tableInfo, tableOrder } from './tables.ts'

function shopInfo(call: Call) {
  const shop = shops.find(({ id }) => id === call.body.id)
  if (!shop) throw new Refusal(500, '店铺不存在')
  const average = scoreOf(call.world, String(shop.incomeDeptId))?.toFixed(1)
  return { ...shop, average, ...tableInfo(call) }
}

/**
 * Dishes of every shop are searched, because the request is matched by dish id alone. If an id
 * occurred twice, the first match would win.
 */
function dishInfo({ body }: Call) {
  const dishes = Object.values(menus).flatMap((menu) => menu.flatMap(({ items }) => items))
  const dish = dishes.find(({ id }) => id === body.id)
  if (!dish) throw new Refusal(500, '菜品已下架')
  return dish
}

/**
 * The push has to follow the change, so that the table receives the altered cart.
 */
const changing = (change: (call: Call) => void) => (call: Call) => {
  signedIn(call)
  change(call)
  if (call.body.isEatInShop) pushCart(call)
}

export const food: Feature = {
  routes: {
    ...tableCodeRoutes,
    'POST /v1/takeout/restaurant/info': shopInfo,
    'POST /v1/food/menu': ({ body }) => menus[body.shopId] ?? [],
    'POST /v1/food/info': dishInfo,
    'POST /v1/food/cart/get': cartOf,
    'POST /v1/food/cart/add': changing(changeCart),
    'POST /v1/food/cart/clear': changing(emptyCart),
    'POST /v1/food/times': () => timesFrom(new Date()),
    'POST /v1/food/pickup/list': () => pickupPoints,
    'POST /v1/food/order/create': (call) =>
      (call.body.isEatInShop ? billOf(call) : orderTakeout(call)).orderNo,
    'POST /v1/food/order/getOrder': tableOrder,
    'POST /v1/food/order/appendFood': submitDishes,
    'POST /v1/food/order/incrAppend': orderMore,
  },
  messageHandlers: {
    'FOOD_IN_SHOP cartGet': cartOf,
    'FOOD_IN_SHOP appendState': appendState,
    'FOOD_IN_SHOP cartClear': (message) => {
      // Emptying comes first here too. A socket message pushes the cart without looking at
      // `isEatInShop`.
      emptyCart(message)
      pushCart(message)
    },
  },
  links: {
    老街牛肉面馆外卖: '/takeOuthome?id=71',
    '500 道菜的大食堂': '/takeOuthome?id=72',
    还没有菜的豆浆店: '/takeOuthome?id=73',
    ...tables,
  },
}
