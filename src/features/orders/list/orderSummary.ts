import { amount, lenient, readableItems, record, text, whole, type RecordOf } from '@/data/records'
import { priceOrFree } from '@/data/price'
import { OrderType } from '../orderTypes'
import type { TotalOrderRow } from './totalOrders'

interface OrderSummary {
  pictures: string[]
  title: string | null
  time: string | null
  content: string | null
  price: string
  count: string
}

const shown = lenient(text)
const number = lenient(whole)

/** Fields of all order types. */
const Snapshot = record({
  totalAmount: lenient(amount),
  count: number,
  createTime: shown,
  zoneName: shown,

  activityImg: shown,
  activityName: shown,
  holdingTime: shown,
  peoples: number,
  businessType: number,
  enabledRefund: number,

  productOrderList: readableItems(record({ count: number, skuImg: shown, productName: shown })),

  restPackage: lenient(record({ coverImg: shown, packageName: shown })),

  coupon: lenient(record({ coverPicture: shown })),
  couponTitle: shown,
  startAndEnd: shown,
  buyCount: number,

  pic: shown,
  ticketName: shown,
  serviceDate: shown,

  img: shown,
  showSessionNameList: readableItems(text),

  items: readableItems(record({ number, snapshot: lenient(record({ poster: shown })) })),
  shopName: shown,
  realAmount: lenient(amount),
})
type Snapshot = RecordOf<typeof Snapshot>

const isVoluntary = ({ businessType }: Snapshot) => businessType === 2
const present = (pictures: (string | null | undefined)[]) =>
  pictures.filter((picture) => !!picture) as string[]
const sum = (numbers: (number | null)[]) =>
  numbers.reduce<number>((total, number) => total + (number ?? 0), 0)
const total = (count: number | null, unit: string) => (count === null ? '' : `/共${count}${unit}`)

/** With several pictures there is no room for the shop's name. */
function foodSummary({ items, shopName, createTime, realAmount }: Snapshot): Partial<OrderSummary> {
  const pictures = present(items.map(({ snapshot }) => snapshot?.poster))
  return {
    pictures,
    ...(pictures.length < 2 && { title: shopName, time: `下单时间：${createTime ?? ''}` }),
    price: priceOrFree(realAmount, '¥'),
    count: `共${sum(items.map(({ number }) => number))}件`,
  }
}

const summaries: Record<number, ((order: Snapshot) => Partial<OrderSummary>) | undefined> = {
  [OrderType.activity]: (order) => ({
    pictures: present([order.activityImg]),
    title: order.activityName,
    time: order.holdingTime,
    content: order.zoneName,
    count: total(order.peoples, '人'),
    ...(isVoluntary(order) && { price: '', count: '' }),
  }),
  [OrderType.goods]: ({ productOrderList }) => ({
    pictures: present(productOrderList.map(({ skuImg }) => skuImg)),
    count: `共/${sum(productOrderList.map(({ count }) => count))}件`,
  }),
  [OrderType.restaurant]: ({ restPackage, createTime }) => ({
    pictures: present([restPackage?.coverImg]),
    title: restPackage?.packageName,
    time: createTime,
  }),
  [OrderType.coupon]: (order) => ({
    pictures: present([order.coupon?.coverPicture]),
    title: order.couponTitle,
    time: order.startAndEnd,
    count: total(order.buyCount, '张'),
  }),
  [OrderType.scenic]: (order) => ({
    pictures: present([order.pic]),
    title: order.ticketName,
    time: order.serviceDate,
    content: order.zoneName,
  }),
  [OrderType.zone]: (order) => ({
    pictures: present([order.img]),
    title: order.zoneName,
    time: order.showSessionNameList.join('\n'),
    count: '',
  }),
  [OrderType.takeout]: foodSummary,
  [OrderType.dineIn]: foodSummary,
}

export function summarise({ orderType, snapshot }: TotalOrderRow): OrderSummary {
  const order = Snapshot.fromJson(snapshot)
  return {
    pictures: [],
    title: null,
    time: null,
    content: null,
    price: priceOrFree(order.totalAmount, '¥'),
    count: total(order.count, '张'),
    ...summaries[orderType ?? 0]?.(order),
  }
}

export function orderTitle(order: TotalOrderRow) {
  const { shopName, productOrderList } = Snapshot.fromJson(order.snapshot)
  const goods = present(productOrderList.map(({ productName }) => productName)).join('、')
  return summarise(order).title || shopName || goods
}

export function mayRefund({ orderType, snapshot }: TotalOrderRow) {
  const order = Snapshot.fromJson(snapshot)
  return orderType !== OrderType.activity || (order.enabledRefund !== 0 && !isVoluntary(order))
}
