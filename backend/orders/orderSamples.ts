/*
 * Builds the orders that a known user starts with. `samplesFor` describes them as samples whose
 * details come from the sample activities, venues, restaurants and spots. `sampleOrders` then
 * turns each sample into one order per listed status, numbers them by kind and user, and gives
 * them plausible times. Totals are written by hand, so they have to be kept in line with the
 * prices and counts in the details.
 */
import { fullAddress, home } from '../account/addresses.ts'
import { findOrAdd, isNeighbour, knownIds, type User } from '../account/people.ts'
import { activitiesOf } from '../activities/sampleActivities.ts'
import { ticketDetails } from '../activities/ticketDetails.ts'
import { infoOf, sampleHoursOf, venues } from '../booking/sampleVenues.ts'
import { daysFromNow, daysUntil, dayText, timeOf } from '../days.ts'
import { sampleRestaurants } from '../merchants/sampleRestaurants.ts'
import { calendarOf, sampleSpots } from '../merchants/sampleScenic.ts'
import { shopNames } from '../shop/goods.ts'
import type { World } from '../world.ts'
import { newOrder, timeText, type Order } from './order.ts'

/**
 * A template for orders that differ in nothing but their status, number and times.
 */
interface Sample {
  type: number
  /**
   * One order is made per entry: [2, 7] gives a paid and a refunded order with the same details.
   */
  states: number[]
  totalAmount: number
  /**
   * Subtracted from the total to get the amount to pay: 76 with a discount of 10 leaves 66.
   */
  discountAmount?: number
  details: Record<string, unknown>
}

const second = 1000
const minute = 60 * second
const day = 24 * 60 * minute
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

/**
 * Details of a sign-up with the first ticket of the chosen session. With `weeksAgo`, the same
 * session is presented as one in the past.
 */
function activity(world: World, id: string, peoples: number, { index = 0, weeksAgo = 0 } = {}) {
  const activity = activitiesOf(world).find((activity) => activity.id === id)!
  const session = activity.sessions[index]
  const { organiser } = activity
  // `organiser` is added because `sampleOrders` uses it to leave out the organiser's own
  // activities and to decide who grants refunds.
  const details = { ...ticketDetails(activity, session, session.tickets[0], peoples), organiser }
  if (!weeksAgo) return details
  // Makes a new date, so the session of the activity itself isn't moved. Two weeks are 14 days
  // earlier.
  const before = (date: Date) => new Date(date.getTime() - weeksAgo * 7 * day)
  const holdingTime = timeOf({ start: before(session.start), end: before(session.end) })
  return { ...details, sessionId: null, holdingTime }
}

/**
 * Undoes a sign-up when a sample order is called off. The ticket is looked up at that moment, and
 * nothing happens if it no longer exists.
 */
function freePlaces(world: World, { ticketId, peoples }: Record<string, unknown>) {
  const sessions = activitiesOf(world).flatMap(({ sessions }) => sessions)
  const ticket = sessions.flatMap(({ tickets }) => tickets).find(({ id }) => id === ticketId)
  if (ticket) ticket.left += Number(peoples)
}

/**
 * The number is stored twice, beside the snapshot and as `num` inside it, so both must agree.
 */
const dish = (name: string, price: number, number: number, spec: string[] = []) => ({
  foodId: name,
  menuId: '5',
  menuName: '招牌',
  number,
  snapshot: { name, price, num: number, poster: picture(name), spec },
})

const food = (items: ReturnType<typeof dish>[], details: object) => ({
  shopName: '老街牛肉面馆',
  shopId: '71',
  incomeDeptId: 711,
  items,
  ...details,
})

/**
 * Used as the pickup place of food orders and as the `waybillVO` of the flowers.
 */
const point = { name: '澄川里邻里中心一楼自提柜', lat: '23.1064', lon: '113.3245' }

/**
 * Names serve as ids here. An express item has no pickup address, and any other gets the locker.
 */
const goods = (name: string, skuName: string, price: number, count: number, express: boolean) => ({
  productId: name,
  productName: name,
  productPrice: price,
  skuId: skuName,
  skuName,
  skuImg: picture(name),
  count,
  expressType: express ? 1 : 0,
  address: express ? null : '澄川里邻里中心一楼自提柜',
})

const rice = goods('本地农家新米', '5千克装', 39.9, 1, true)
const bigRice = goods('本地农家新米', '10千克装', 39.9, 1, true)
const tea = goods('山泉冷泡茶礼盒（含玻璃壶与两只杯子）', '白茶 12 包', 128, 2, true)
const flowers = goods('周末鲜花束', '当季混搭', 49, 1, false)

/**
 * Makes fresh samples for one user, whose name and phone are put into the contacts. Dates are
 * relative to the current day, so the orders don't grow stale.
 */
function samplesFor(world: World, { userId, nickName, phone }: User): Sample[] {
  const address = fullAddress(home)
  // The freight of 5 is part of the totals: dishes for 14, 6 and 28 make 53.
  const delivery = {
    deliveryAddr: { contact: nickName, phone },
    userAddress: address,
    deliveryDate: '尽快送达',
    freightAmount: 5,
    remark: '不要香菜，到了请打电话，门禁坏了上不来。',
  }
  const noodles = dish('红烧牛肉面', 26, 1, ['微辣', '加面'])
  const pickup = {
    pickupAddr: { lat: point.lat, lon: point.lon },
    pickupAddrStr: point.name,
    pickUpDate: `${dayText(daysFromNow(1))} 18:00`,
  }

  // The day and venue come from the sample hours, so the orders and those hours refer to the same
  // room.
  const { venueId, day: roomDay } = sampleHoursOf(world)
  const room = venues.find(({ id }) => id === venueId)!
  const booked = {
    zoneId: room.id,
    zoneName: room.name,
    img: infoOf(room).img,
    zZoneInfo: infoOf(room),
    shopId: '31',
  }
  // A booking of two hours in a row: 10 gives the sessions 10:00-11:00 and 11:00-12:00. Keep
  // `start` at two digits, because `refundHours` in orders.ts cuts the date and time out of the
  // first name by length.
  const meeting = (start: number) => ({
    ...booked,
    conferFlag: 0,
    showSessionNameList: [start, start + 1].map((hour) => `${roomDay} ${hour}:00-${hour + 1}:00`),
    userInfo: { invoice: 1, name: nickName, mobile: phone, note: '需要一支翻页笔。' },
    note: '请提前十五分钟开空调；会后由我们自己收拾，钥匙交回物业前台。',
  })
  // Picks another neighbour, so that nobody negotiates with themselves.
  const other = findOrAdd(world, userId === '13900000000' ? '13700000000' : '13900000000')
  // Its amount of 39.8 is half of the 79.6 that the order with these details costs.
  const negotiation = {
    userType: 0,
    conferSessionName: `${roomDay} 18:00-22:00`,
    bookHour: 2,
    conferName: other.nickName,
    mobile: other.phone,
    amount: 39.8,
    orderNO: '202612013500000001',
    createTime: timeText(Date.now() - 60 * minute),
    conferStatus: 1,
  }

  // Takes the first package of each restaurant and keeps the first two results. The optional
  // chaining lets a restaurant without packages pass.
  const [dinner, breakfast] = sampleRestaurants().map(({ id, shopId, packages: [meal] }) => ({
    packageId: meal?.id,
    packageName: meal?.packageName,
    coverImg: meal?.coverImg,
    restPackage: meal && { packageName: meal.packageName, coverImg: meal.coverImg },
    restaurantId: id,
    shopId,
    count: 1,
    expTimeEnd: dayText(daysFromNow(180)),
    content: meal?.content,
    notes: meal?.notes,
  }))
  const [spot] = sampleSpots()
  // Picks the first and the fifth ticket of the spot. The count of 3 is also the factor in the
  // total of the used order, so change both together.
  const [ticket, , , , nightTicket] = spot.tickets.map(({ id, name, showPic, price }) => ({
    funId: spot.id,
    funName: spot.funName,
    zoneName: spot.zone.address,
    ticketId: id,
    ticketName: name,
    pic: showPic,
    price,
    count: 3,
    // The park is closed on Mondays and costs more at weekends.
    serviceDate: dayText(daysFromNow(daysUntil('三'))),
    shopId: spot.shopId,
  }))

  // The first calendar day supplies price and date for the used ticket, because its date can't be
  // the coming Wednesday. Spread after `ticket`, they replace both fields.
  const [{ price: priceToday, serviceDate }] = calendarOf(spot.tickets[0])
  const today = { price: priceToday, serviceDate }

  // An address without a `waybillVO` marks the goods as delivered, so codes.ts reports no usable
  // code for them. The flowers have a `waybillVO` instead.
  const sent = {
    shopId: '301',
    freight: 6,
    remarks: '工作日请送到物业前台。',
    orderAddressVO: { address, contact: nickName, phone },
  }

  // The app offers an unpaid order when the user buys the same again, so these contain nothing popular.
  return [
    {
      type: 1,
      states: [1],
      totalAmount: 76,
      discountAmount: 10,
      details: activity(world, '1', 2, { index: 1 }),
    },
    { type: 1, states: [2, 7], totalAmount: 76, discountAmount: 10, details: activity(world, '1', 2) },
    { type: 1, states: [2], totalAmount: 0, details: activity(world, '4', 1) },
    {
      type: 71,
      states: [1],
      totalAmount: 53,
      details: food([dish('红油抄手', 14, 1), dish('葱油饼', 6, 1), dish('玉米排骨汤', 28, 1)], delivery),
    },
    {
      type: 71,
      states: [4],
      totalAmount: 53.5,
      details: food([noodles, dish('凉拌黄瓜', 9.5, 1), dish('酸梅汤', 6.5, 2)], delivery),
    },
    {
      type: 71,
      states: [2],
      totalAmount: 26,
      details: food([noodles], pickup),
    },
    {
      type: 72,
      states: [1, 5],
      totalAmount: 88,
      details: food([dish('水煮鱼', 68, 1, ['中辣']), dish('米饭', 2, 10)], {}),
    },
    {
      type: 3,
      states: [1],
      totalAmount: 45.9,
      details: {
        ...sent,
        shopProductOrderList: [
          { shopId: '301', shopName: shopNames['301'], shopProductOrderVOSList: [bigRice] },
        ],
        productOrderList: [bigRice],
      },
    },
    {
      type: 3,
      states: [4, 11],
      totalAmount: 301.9,
      details: {
        ...sent,
        shopProductOrderList: [
          { shopId: '301', shopName: shopNames['301'], shopProductOrderVOSList: [rice] },
          { shopId: '302', shopName: shopNames['302'], shopProductOrderVOSList: [tea] },
        ],
        productOrderList: [rice, tea],
      },
    },
    {
      type: 3,
      states: [2],
      totalAmount: 49,
      details: {
        shopId: '303',
        freight: 0,
        waybillVO: { ...point, intro: point.name, remarks: '周六 10:00 后', contact: '020-88880000' },
        shopProductOrderList: [
          { shopId: '303', shopName: shopNames['303'], shopProductOrderVOSList: [flowers] },
        ],
        productOrderList: [flowers],
      },
    },
    { type: 30, states: [1], totalAmount: 39.8, details: meeting(10) },
    { type: 30, states: [2, 0], totalAmount: 39.8, details: meeting(14) },
    {
      type: 30,
      states: [2],
      totalAmount: 79.6,
      details: {
        ...booked,
        conferFlag: 1,
        showSessionNameList: [`${roomDay} 18:00-22:00`],
        zoneConferOrderDetail: negotiation,
      },
    },
    { type: 9, states: [1], totalAmount: 188, details: breakfast },
    { type: 9, states: [2, 9], totalAmount: 268, discountAmount: 30, details: dinner },
    { type: 17, states: [1], totalAmount: 136.5, details: nightTicket },
    { type: 17, states: [2, 6], totalAmount: 180, details: ticket },
    { type: 1, states: [2], totalAmount: 0, details: activity(world, '9', 2) },
    { type: 1, states: [2], totalAmount: 0, details: activity(world, '11', 2) },
    // Used orders are the oldest.
    { type: 17, states: [10], totalAmount: 3 * today.price, details: { ...ticket, ...today } },
    { type: 1, states: [5], totalAmount: 76, details: activity(world, '1', 2, { weeksAgo: 2 }) },
    { type: 1, states: [11], totalAmount: 0, details: activity(world, '9', 2, { weeksAgo: 1 }) },
    {
      type: 71,
      states: [11],
      totalAmount: 26,
      details: food([noodles], { ...pickup, pickUpDate: `${dayText(daysFromNow(-14))} 18:00` }),
    },
  ]
}

/** Newest first. Numbers of each kind end in 1, 2, … for 许知夏, and in 101, 102, … for the next user. */
export function sampleOrders(userId: string, world: World): Order[] {
  // The last number given out for each order type.
  const counts: Record<number, number> = {}
  // Each known user gets a block of 100 numbers per kind, so a kind may have at most 99 sample
  // orders per user.
  const before = 100 * knownIds.indexOf(userId)
  // Read once, so that all ages are measured from the same moment.
  const start = Date.now()
  // Organisers don't sign up for their own activities.
  const samples = samplesFor(world, findOrAdd(world, userId)).filter(
    ({ details }) => details.organiser !== userId,
  )
  const orders = samples.flatMap(({ type, states, totalAmount, discountAmount = 0, details }) =>
    states.map((status): Order => {
      // For the second known user, the first order of type 1 finds no count yet, starts from 100
      // and gets 101. Its id becomes "01101".
      const count = (counts[type] = (counts[type] ?? before) + 1)
      const code = String(type).padStart(2, '0')
      // These fields replace those that `newOrder` generates, including id and number. `payBefore`
      // isn't given, so an unpaid sample can be paid for 15 minutes from now. Only activities give
      // places back, and their refunds wait for a review unless a neighbour organises them.
      return newOrder({
        type,
        status,
        id: `${code}${count}`,
        orderNo: `20261201${code}${String(count).padStart(8, '0')}`,
        totalAmount,
        payAmount: totalAmount - discountAmount,
        details: { ...details, discountAmount },
        isRefundReviewed: type === 1 && !isNeighbour(String(details.organiser)),
        returns: type === 1 ? [() => freePlaces(world, details)] : [],
      })
    }),
  )
  // Runs before the sort, since the ages depend on the position in the sample list: later samples
  // are older.
  orders.forEach((order, index) => {
    const created = start - ageOf(order.status, index)
    order.createTime = timeText(created)
    // Cancelled, unpaid and expired orders have no payment, so their payment fields stay null.
    if (order.status < 2 || order.status === 8) return
    order.payTime = timeText(created + minute)
    // An order that costs nothing still gets a payment time, but the method says that no payment
    // was needed.
    order.payMethodName = order.payAmount ? '微信支付' : '无需支付'
  })
  // The times are texts running from year to second with fixed widths, so comparing them as text
  // sorts by time.
  return orders.sort((one, other) => other.createTime.localeCompare(one.createTime))
}

/**
 * Unpaid orders are seconds old, those in status 4 at least twenty minutes, and the rest whole
 * days: index 1 with status 2 gives two days. `??` matters for an unpaid order at index 0, whose
 * age of 0 must not fall through to a day.
 */
const ageOf = (status: number, index: number) =>
  ({ 1: index * second, 4: (index + 20) * minute })[status] ?? (index + 1) * day
