/**
 * Holds the sample shops and pickup points, and works out which times can be chosen for an order.
 * A shop is a set of defaults with its own differences spread over them. The times follow from the
 * moment passed in and are the same for every shop.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

/**
 * The department id is the shop id with a 1 appended, as a number: `71` becomes 711.
 */
const shop = (id: string, name: string, more: object) => ({
  id,
  name,
  poster: picture(`750x500-${name}`),
  address: '澄川里邻里中心一楼 108 号',
  contact: '020-88880071',
  start: '07:00',
  end: '21:30',
  notice: '',
  saleMonthCount: 2304,
  avgDeliveryTime: 35,
  avgPrice: 28.5,
  deliveryMethod: '1,3',
  incomeDeptId: Number(`${id}1`),
  ...more,
})

export const shops = [
  shop('71', '老街牛肉面馆', {
    notice: '雨天骑手路滑，送达可能晚十分钟左右，请多包涵。堂食扫码点餐，续面免费。',
    address: '澄川里邻里中心一楼 108 号（东门进来左手第二家，门口有一口老铜锅）',
  }),
  shop('72', '澄川里大食堂', { deliveryMethod: '3', saleMonthCount: 18960, avgDeliveryTime: 20 }),
  shop('73', '巷口豆浆店（试营业）', { deliveryMethod: '1', saleMonthCount: null }),
]

export const pickupPoints = [
  { id: 'p1', name: '澄川里邻里中心一楼自提柜', lat: '23.1064', lon: '113.3245' },
  {
    id: 'p2',
    name: '滨江路 8 号澄川里花园北门岗亭旁的恒温取餐柜（二十四小时）',
    lat: '23.108',
    lon: '113.32',
  },
]

const hour = 60 * 60 * 1000
const dayNames = ['今天', '明天', '后天']

/** Half hours within the opening times, at least an hour from now. */
export function timesFrom(now: Date) {
  // The Swedish locale writes `2026-03-05 07:30:00`, so 16 characters keep date and minutes, and
  // `slice(11)` leaves the time.
  const text = (time: Date) => time.toLocaleString('sv').slice(0, 16)
  const days = dayNames.map((name, day) => {
    // 29 half hours from 07:00 make the last slot 21:00-21:30.
    const slots = Array.from({ length: 29 }, (_, half) => {
      // `Date` carries excess minutes into hours and excess days into the next month.
      const start = new Date(now.getFullYear(), now.getMonth(), now.getDate() + day, 7, half * 30)
      const end = new Date(start.getTime() + hour / 2)
      return { start, datetime: text(start), text: `${text(start).slice(11)}-${text(end).slice(11)}` }
    })
    // The comparison is strict: at 10:00 the first slot is 11:30, not 11:00.
    const open = slots.filter(({ start }) => start.getTime() > now.getTime() + hour)
    return { text: name, children: open.map(({ datetime, text }) => ({ datetime, text })) }
  })
  return days.filter(({ children }) => children.length)
}
