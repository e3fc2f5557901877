/*
 * Answers requests for restaurants and their set meals, and takes orders for the meals. Each world
 * has its own restaurants, and orders change the stored meals themselves. The two lookups throw a
 * refusal when nothing matches, so the routes go on without checks.
 */
import { sharedPage } from '../app/webPages.ts'
import { daysFromNow, dayText } from '../days.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { take } from '../orders/takes.ts'
import { reviewsOf } from '../reviews/reviews.ts'
import { pageOf, Refusal, type Routes } from '../routes.ts'
import { courseCategories } from '../school/courseResponses.ts'
import { inWorld, type World } from '../world.ts'
import { restaurantCategories, sampleRestaurants } from './sampleRestaurants.ts'
import { vouchersOf } from './vouchers.ts'

const restaurantsOf = inWorld(sampleRestaurants)
type Restaurant = ReturnType<typeof sampleRestaurants>[number]

/**
 * Copies the restaurant and looks up its vouchers per response, so the stored object never holds
 * them.
 */
const responseOf = (world: World, restaurant: Restaurant) => ({
  ...restaurant,
  coupons: vouchersOf(world, restaurant.shopId),
})

function findRestaurant(world: World, id: string) {
  const restaurant = restaurantsOf(world).find((restaurant) => restaurant.id === id)
  if (!restaurant) throw new Refusal(500, '餐厅不存在')
  return restaurant
}

function findMeal(world: World, id: string) {
  // Searches all restaurants, as the request names only the meal. The first match wins, so meal
  // ids must be unique across restaurants. The restaurant is returned too because a meal doesn't
  // refer to it.
  for (const restaurant of restaurantsOf(world)) {
    const meal = restaurant.packages.find((meal) => meal.id === id)
    if (meal) return { restaurant, meal }
  }
  throw new Refusal(500, '套餐不存在')
}

export const restaurantRoutes: Routes = {
  'POST /v2/category/list': ({ body: { bizType } }) =>
    bizType === 9 ? restaurantCategories : courseCategories,
  'POST /v2/rest/page': ({ world, body }) => {
    // A missing or empty category selects all restaurants.
    const { categoryId = '' }: { categoryId?: string } = body.query
    const found = restaurantsOf(world).filter((one) => !categoryId || one.categoryId === categoryId)
    const page = pageOf(found, body)
    return { ...page, list: page.list.map((restaurant) => responseOf(world, restaurant)) }
  },
  'POST /v2/rest/info': ({ world, body }) => {
    const restaurant = findRestaurant(world, body.id)
    const reviews = reviewsOf(world, restaurant.shopId)
    // evaluationNum counts all reviews, although only the first three are sent along.
    return {
      ...responseOf(world, restaurant),
      evaluationNum: reviews.length,
      evaluations: reviews.slice(0, 3),
    }
  },
  'GET /web/restaurant': ({ world, query }) => {
    const { id, name, openHours, zone, content } = findRestaurant(world, query.id)
    // The zone is null for a restaurant without an address, which then shows as empty text.
    const facts = { 营业时间: openHours, 地点: zone?.address ?? '' }
    return sharedPage(name, facts, content, `/restaurantDetail?id=${id}`)
  },
  'POST /v2/package/info': ({ world, body }) => {
    const { restaurant, meal } = findMeal(world, body.id)
    return { ...meal, restaurantId: restaurant.id }
  },
  'POST /v2/rest/order/createOrder': (call) => {
    const { restaurant, meal } = findMeal(call.world, call.body.packageId)
    // Without the conversion, a count sent as text would be appended to the sold number: 86 and
    // "2" would make "862".
    const count = Number(call.body.count)
    const { packageName, coverImg, content, notes } = meal
    // The amount comes from the stored price, not from the request, and is rounded to two
    // decimals: three meals at 99.9 make 299.7 without a binary remainder.
    const order = placeOrder(call, {
      type: 9,
      totalAmount: Math.round(meal.price * count * 100) / 100,
      coupons: call.body.couponOrderNos,
      details: {
        packageId: meal.id,
        packageName,
        coverImg,
        restPackage: { packageName, coverImg },
        restaurantId: restaurant.id,
        shopId: restaurant.shopId,
        count,
        expTimeEnd: dayText(daysFromNow(180)),
        content,
        notes,
        userMemo: call.body.userMemo,
      },
      // Counted in the callback, not while the order is put together. The meal is the stored
      // object, so later requests show the new number.
      onPaid: () => void (meal.soldNum += count),
      takes: [take(meal, 'stock', count)],
    })
    return orderResponse(order)
  },
}
