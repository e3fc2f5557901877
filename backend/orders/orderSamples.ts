import { newOrder, timeText, type Order } from './order.ts'

interface Sample {
  type: number
  /** One order for each. */
  states: number[]
  totalAmount: number
  discountAmount?: number
  details: Record<string, unknown>
}

const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

const place = {
  lon: '113.3245',
  lat: '23.1064',
  name: '澄川里邻里中心',
  address: '滨江路1号',
  detailAddress: '3栋二楼多功能厅',
}

const activity = (name: string, details: object) => ({
  activityId: '1',
  activityName: name,
  activityImg: picture(name),
  holdingTime: '2027-01-16 周六 09:30-11:30',
  sessionName: '上午场',
  zoneName: place.name,
  zone: place,
  shopId: '11',
  peoples: 2,
  enabledRefund: 1,
  businessType: 1,
  ...details,
})

const dish = (name: string, price: number, number: number, spec: string[] = []) => ({
  foodId: name,
  menuId: '5',
  menuName: '招牌',
  number,
  snapshot: { name, price, num: number, poster: picture(name), spec },
})

const food = (shopName: string, items: ReturnType<typeof dish>[], details: object) => ({
  shopName,
  shopId: '71',
  incomeDeptId: 711,
  items,
  ...details,
})

const delivery = {
  deliveryAddr: { contact: '林女士', phone: '13800000000' },
  userAddress: '滨江路8号澄川里花园5栋1203',
  deliveryDate: '尽快送达',
  freightAmount: 5,
  remark: '不要香菜，到了请打电话，门禁坏了上不来。',
}

const pickup = {
  pickupAddr: { lat: place.lat, lon: place.lon },
  pickupAddrStr: '澄川里邻里中心一楼自提柜',
  pickUpDate: '今天 18:00-18:30',
}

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
const tea = goods('山泉冷泡茶礼盒（含玻璃壶与两只杯子）', '白茶 12 包', 128, 2, true)
const flowers = goods('周末鲜花束', '当季混搭', 49, 1, false)

const booked = {
  zoneId: '3',
  zoneName: '滨江共享会议室（可容纳三十人，带投影与茶歇区）',
  img: picture('会议室'),
  zZoneInfo: { img: picture('会议室'), businessStartTime: '09:00', businessEndTime: '22:00' },
  showSessionNameList: ['2027-01-16 14:00-15:00', '2027-01-16 15:00-16:00'],
  shopId: '31',
  conferFlag: 0,
  userInfo: { invoice: 1, name: '林女士', mobile: '13800000000', note: '需要一支翻页笔。' },
}

const negotiation = {
  userType: 0,
  conferSessionName: '2027-01-17 19:00-20:00',
  bookHour: 2,
  conferName: '陈先生',
  mobile: '13900000000',
  amount: 60,
  orderNO: '202612013500000001',
  createTime: '2026-12-30 20:15:08',
  conferStatus: 0,
}

const meal = {
  packageName: '川味小馆四人欢聚套餐',
  coverImg: picture('套餐'),
  restPackage: { packageName: '川味小馆四人欢聚套餐', coverImg: picture('套餐') },
  restaurantId: '9',
  shopId: '91',
  count: 1,
  expTimeEnd: '2027-06-30',
  content: '<p>水煮鱼 1 份</p><p>麻婆豆腐 1 份</p><p>时令蔬菜 2 份</p><p>米饭 4 碗</p>',
  notes: '<p>请提前一天预约，节假日通用。</p>',
}

const ticket = {
  funId: '17',
  funName: '澄川湿地公园',
  zoneName: '澄川湿地公园东门',
  ticketName: '成人票（含观光船）',
  pic: picture('湿地公园'),
  price: 60,
  count: 3,
  serviceDate: '2027-01-17',
  shopId: '171',
}

/** Some of every kind and state. The order of each kind's first sample is the one whose number ends in 1. */
const samples: Sample[] = [
  {
    type: 1,
    states: [1, 2, 5, 7],
    totalAmount: 76,
    discountAmount: 10,
    details: activity('周末亲子陶艺体验', {}),
  },
  {
    type: 1,
    states: [2],
    totalAmount: 0,
    details: activity('河岸清洁志愿行动', { businessType: 2, enabledRefund: 0, peoples: 1 }),
  },
  {
    type: 71,
    states: [1, 4],
    totalAmount: 53.5,
    details: food(
      '老街牛肉面馆',
      [dish('红烧牛肉面', 26, 1, ['微辣', '加面']), dish('凉拌黄瓜', 9.5, 1), dish('酸梅汤', 6.5, 2)],
      delivery,
    ),
  },
  {
    type: 71,
    states: [2, 11],
    totalAmount: 26,
    details: food('老街牛肉面馆', [dish('红烧牛肉面', 26, 1, ['微辣'])], pickup),
  },
  {
    type: 72,
    states: [1, 5],
    totalAmount: 88,
    details: food('川味小馆', [dish('水煮鱼', 68, 1, ['中辣']), dish('米饭', 2, 10)], {}),
  },
  {
    type: 3,
    states: [1, 4, 11],
    totalAmount: 307.9,
    details: {
      freight: 12,
      remarks: '工作日请送到物业前台。',
      orderAddressVO: { address: delivery.userAddress, contact: '林女士', phone: '13800000000' },
      shopProductOrderList: [
        { shopId: '301', shopName: '乡里粮铺', shopProductOrderVOSList: [rice] },
        { shopId: '302', shopName: '白云茶舍', shopProductOrderVOSList: [tea] },
      ],
      productOrderList: [rice, tea],
    },
  },
  {
    type: 3,
    states: [2],
    totalAmount: 49,
    details: {
      freight: 0,
      waybillVO: {
        intro: '澄川里邻里中心一楼自提柜',
        remarks: '周六 10:00 后',
        contact: '020-88880000',
        ...place,
      },
      shopProductOrderList: [{ shopId: '303', shopName: '巷口花店', shopProductOrderVOSList: [flowers] }],
      productOrderList: [flowers],
    },
  },
  {
    type: 30,
    states: [1, 2, 0],
    totalAmount: 200,
    details: { ...booked, note: '请提前十五分钟开空调；会后由我们自己收拾，钥匙交回物业前台。' },
  },
  {
    type: 30,
    states: [2],
    totalAmount: 60,
    details: { ...booked, conferFlag: 1, userInfo: null, zoneConferOrderDetail: negotiation },
  },
  { type: 9, states: [1, 2, 9], totalAmount: 268, discountAmount: 30, details: meal },
  { type: 17, states: [1, 2, 10, 6], totalAmount: 180, details: ticket },
  {
    type: 1,
    states: [2, 5],
    totalAmount: 0,
    details: activity('冬至包饺子', { activityId: '9', businessType: 3, communityId: '1' }),
  },
  {
    type: 1,
    states: [2],
    totalAmount: 0,
    details: activity('社区日：百家宴', { activityId: '11', businessType: 4, communityId: '1' }),
  },
]

const minute = 60_000

/** The newest first. Numbers count within a kind: 202612010100000001 is its first order of activities. */
export function sampleOrders(): Order[] {
  const counts: Record<number, number> = {}
  const start = Date.now()
  const orders = samples.flatMap(({ type, states, totalAmount, discountAmount = 0, details }) =>
    states.map((status): Order => {
      const count = (counts[type] = (counts[type] ?? 0) + 1)
      const code = String(type).padStart(2, '0')
      return newOrder({
        type,
        status,
        id: `${code}${count}`,
        orderNo: `20261201${code}${String(count).padStart(8, '0')}`,
        totalAmount,
        payAmount: totalAmount - discountAmount,
        details: { ...details, discountAmount },
      })
    }),
  )
  // Those that await payment are fresh; the others lie a day apart.
  orders.sort((a, b) => Number(b.status === 1) - Number(a.status === 1))
  orders.forEach((order, index) => {
    const created = start - (order.status === 1 ? index * 1000 : index * 24 * 60 * minute)
    order.createTime = timeText(created)
    if (order.status < 2 || order.status === 8) return
    order.payTime = timeText(created + minute)
    order.payMethodName = order.payAmount ? '微信支付' : '无需支付'
  })
  return orders
}
