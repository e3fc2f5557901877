/*
 * Lists scenic spots, shows one spot with its vouchers and reviews, and sells its tickets by day.
 * The spots and the ticket calendars belong to a world, and the order route changes them in place,
 * so later requests see the reduced stock and the raised sales count. An order goes from the
 * calendar id to the ticket, then to the day, and is placed after that day proves to be on sale.
 */
import { sharedPage } from '../app/webPages.ts'
import { orderResponse, placeOrder } from '../orders/placeOrder.ts'
import { take } from '../orders/takes.ts'
import { reviewsOf } from '../reviews/reviews.ts'
import { pageOf, Refusal, type Routes } from '../routes.ts'
import { eachInWorld, inWorld, type World } from '../world.ts'
import { calendarOf, sampleSpots } from './sampleScenic.ts'
import { vouchersOf } from './vouchers.ts'

const spotsOf = inWorld(sampleSpots)

function findSpot(world: World, id: string) {
  const spot = spotsOf(world).find((spot) => spot.id === id)
  if (!spot) throw new Refusal(500, '景点不存在')
  return spot
}

function findTicket(world: World, id: string) {
  for (const spot of spotsOf(world)) {
    const ticket = spot.tickets.find((ticket) => ticket.id === id)
    if (ticket) return { spot, ticket }
  }
  throw new Refusal(500, '门票不存在')
}

/**
 * One calendar per ticket and world. An unknown ticket id is refused by `findTicket` before a
 * calendar is made.
 */
const daysOf = eachInWorld((ticketId, world) => calendarOf(findTicket(world, ticketId).ticket))

/**
 * Free tickets don't count for `minPrice`: `filter(Boolean)` drops a price of 0, so 0, 60 and 45.5
 * give 45.5.
 */
const rowOf = (spot: ReturnType<typeof sampleSpots>[number]) => ({
  id: `row${spot.id}`,
  sourceId: spot.id,
  name: spot.funName,
  subTitle: spot.funSubhead,
  pics: spot.coverPicture,
  labelArr: spot.labelList,
  pageViewNum: spot.pageViewNum,
  minPrice: Math.min(...spot.tickets.map(({ price }) => price).filter(Boolean)),
})
type Row = ReturnType<typeof rowOf>

/**
 * The keys are the values that `GET /v1/fun/sort` offers, so both must change together.
 */
const orders: Record<string, (a: Row, b: Row) => number> = {
  1: (a, b) => b.pageViewNum - a.pageViewNum,
  2: (a, b) => a.minPrice - b.minPrice,
}

export const scenicRoutes: Routes = {
  'GET /v1/fun/sort': () => [
    { label: '人气最高', value: 1 },
    { label: '价格最低', value: 2 },
  ],
  'GET /v1/fun/labels': () => ['自然', '展览', '乐园'],
  'POST /v1/fun/plus/page': ({ world, body }) => {
    // `name` is compared with the label of a spot, while `keyword` is searched in its name.
    const { basicSort, name, keyword = '' }: Record<string, string> = body.query
    const rows = spotsOf(world)
      .filter(({ funLabel, funName }) => (!name || funLabel === name) && funName.includes(keyword))
      .map(rowOf)
    // `sort` works in place, but on the array that `filter` and `map` have made, so the spots of
    // the world keep their order.
    return pageOf(basicSort ? rows.sort(orders[basicSort]) : rows, body)
  },
  'POST /v1/fun/info': ({ world, body }) => {
    const spot = findSpot(world, body.id)
    const reviews = reviewsOf(world, spot.shopId)
    return {
      ...spot,
      coupons: vouchersOf(world, spot.shopId),
      evaluationNum: reviews.length,
      evaluations: reviews.slice(0, 3),
    }
  },
  'GET /web/scenic': ({ world, query }) => {
    const spot = findSpot(world, query.id)
    const { businessStartTime, businessEndTime, address } = spot.zone
    const { minPrice } = rowOf(spot)
    const facts = {
      开放时间: `${businessStartTime}-${businessEndTime}`,
      地点: address,
      门票: `￥${minPrice} 起`,
    }
    return sharedPage(spot.funName, facts, spot.content, `/scenicDetail?id=${spot.id}`)
  },
  'POST /v1/fun/ticket/info': ({ world, body }) => {
    const { spot, ticket } = findTicket(world, body.ticketId)
    return { ...ticket, funId: spot.id }
  },
  'POST /v1/fun/calendar/ticketCalendar3Mon': ({ world, body }) => daysOf(world, body.ticketId),
  'POST /v1/fun/order/createOrder': (call) => {
    const calendarId = String(call.body.calendarId)
    // The part before the dash is the ticket id: "1701-3" belongs to ticket 1701. The day is then
    // found by the complete id.
    const { spot, ticket } = findTicket(call.world, calendarId.split('-')[0])
    const day = daysOf(call.world, ticket.id).find((day) => day.calendarId === calendarId)
    const count = Number(call.body.count)
    // Refuses an unknown day as well as one that isn't on sale, before anything is reserved.
    if (!day?.canBuy) throw new Refusal(500, '当天不售票')
    const order = placeOrder(call, {
      type: 17,
      totalAmount: Math.round(day.price * count * 100) / 100,
      coupons: call.body.couponOrderNos,
      details: {
        funId: spot.id,
        funName: spot.funName,
        zoneName: spot.zone.address,
        ticketId: ticket.id,
        ticketName: ticket.name,
        pic: ticket.showPic,
        price: day.price,
        count,
        serviceDate: day.serviceDate,
        shopId: spot.shopId,
        remarks: call.body.remarks,
      },
      // Sales count from the payment on, whereas `take` claims the stock when the order is placed.
      onPaid: () => void (ticket.soldNum += count),
      takes: [take(day, 'leftStock', count, '当天的票不够了')],
    })
    return orderResponse(order)
  },
}
