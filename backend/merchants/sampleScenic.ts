/**
 * Builds sample sights with their tickets, and a calendar of prices and stock for a single ticket.
 * Sights and tickets start from defaults that a last argument overrides. The calendar is computed
 * from the ticket's id and price and the current date; it stores nothing, so it begins at today on
 * every call. Picture names are encoded to fit into one path segment.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

const ticket = (id: string, name: string, price: number, more: object = {}) => ({
  id,
  name,
  price,
  labelList: ['随买随用', '可退'],
  showPic: picture(name),
  perMaxNum: 5 as number | null,
  soldNum: 0,
  remarks:
    '<p>凭券码在东门闸机入园，当日有效。</p><ul><li>一米二以下儿童免票</li><li>请勿携带宠物与风筝</li></ul>',
  ...more,
})

/**
 * Sight 18 gets shop id "181" and the ticket id "1801". An override replaces a whole field, so a
 * new zone or ticket list isn't merged with the default.
 */
const spot = (id: string, funName: string, funLabel: string, more: object = {}) => ({
  id,
  funName,
  funLabel,
  funSubhead: '离家三站地的周末',
  coverPicture: picture(`750x500-${funName}`),
  shareUrl: `/api/web/scenic?id=${id}`,
  sharePicture: picture(`750x500-${funName}`),
  labelList: ['亲子', '可骑行'],
  phone: '020-88880017',
  shopId: `${id}1`,
  content: '<p>步道平缓，推婴儿车和轮椅都方便。</p>',
  pageViewNum: 1280,
  zone: {
    businessStartTime: '08:00',
    businessEndTime: '18:00',
    address: '滨江东路 88 号',
    lat: '23.1102',
    lon: '113.3391',
  },
  tickets: [ticket(`${id}01`, '成人票', 25)],
  ...more,
})

/**
 * Labels rotate by index: the fourth generated sight has id 23, the first label again and 300 + 3
 * * 97 = 591 page views.
 */
export const sampleSpots = () => [
  spot('17', '澄川湿地公园', '自然', {
    funSubhead: '四百亩芦苇荡，冬天有候鸟，清早的雾最好看',
    labelList: ['亲子', '观鸟', '可骑行', '有茶室', '轮椅友好'],
    tickets: [
      ticket('1701', '成人票（含观光船）', 60, { soldNum: 3120 }),
      ticket('1702', '儿童与长者优待票（六岁至十八岁、六十岁以上，入园时请出示证件）', 19.9, {
        perMaxNum: null,
      }),
      ticket('1703', '社区居民免费票', 0, { labelList: ['每人一张'], perMaxNum: 1 }),
      ticket('1704', '观鸟望远镜租借', 15),
      ticket('1705', '夜游票', 45.5, { labelList: [] }),
    ],
  }),
  spot('18', '旧码头艺术区', '展览', { funSubhead: '', labelList: [] }),
  ...[
    '植物园',
    '天文馆',
    '小火车乐园',
    '陶艺村',
    '水上乐园',
    '茶山',
    '蜡染工坊',
    '橘子园',
    '滑雪场',
    '灯塔',
  ].map((name, index) =>
    spot(String(20 + index), `澄川${name}`, ['自然', '展览', '乐园'][index % 3], {
      pageViewNum: 300 + index * 97,
    }),
  ),
]

/**
 * Starts with Sunday because getDay returns 0 for it.
 */
const dayNames = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** The next three months. Tomorrow is sold out, Mondays after today are closed, weekends cost 20 % more. */
export function calendarOf({ id, price }: { id: string; price: number }) {
  // Read once, so that all days count from the same date even if midnight passes meanwhile.
  const now = new Date()
  return Array.from({ length: 90 }, (_, index) => {
    // Days beyond the end of a month roll over: 32 January becomes 1 February. Building each date
    // from its parts also avoids errors on days that don't have 24 hours.
    const date = new Date(now.getFullYear(), now.getMonth(), now.getDate() + index)
    // Sunday is 0 and Saturday 6, the two values that 6 divides.
    const isWeekend = date.getDay() % 6 === 0
    // Stock lies between 3 and 42; day 7 has 3 + 49 % 40 = 12. Multiplying by 12 and dividing by
    // 10 adds a fifth and rounds to one decimal, so 19.9 becomes 238.8, then 239, then 23.9.
    return {
      calendarId: `${id}-${index}`,
      serviceDate: date.toLocaleDateString('sv'),
      serviceDateCh: dayNames[date.getDay()],
      canBuy: date.getDay() !== 1 || index === 0,
      leftStock: index === 1 ? 0 : 3 + ((index * 7) % 40),
      price: isWeekend ? Math.round(price * 12) / 10 : price,
    }
  })
}
