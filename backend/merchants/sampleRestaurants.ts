/*
 * Builds the restaurants: detailed ones written by hand, one that lacks nearly everything, the
 * food shops as takeout places, and twelve small ones to fill further pages. Two builders supply
 * defaults, which a last argument overrides. Each call creates new restaurants and meals, so a
 * world can change stock and sales without affecting another.
 */
import { shops } from '../food/shops.ts'

/**
 * Encoding keeps a name within one path segment, even with spaces or slashes.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

/**
 * The ids are text because numbers of this length would lose their last digits, the only ones that
 * differ.
 */
export const restaurantCategories = [
  { id: '1780000000000000901', name: '川菜' },
  { id: '1780000000000000902', name: '茶点' },
  { id: '1780000000000000903', name: '外卖' },
]
/**
 * Relies on the order of the categories above.
 */
const [sichuan, tea, takeout] = restaurantCategories.map(({ id }) => id)

/**
 * The extra fields come last and win over the defaults. Being typed as a plain object, they don't
 * alter the resulting type, so a misspelt field goes unnoticed.
 */
const meal = (id: string, packageName: string, price: number, more: object = {}) => ({
  id,
  packageName,
  price,
  label: '周一至周日 · 免预约',
  labelList: ['周末通用', '免费停车两小时'],
  coverImg: picture(packageName),
  content: '<p>水煮鱼 1 份</p><p>麻婆豆腐 1 份</p><p>时令蔬菜 2 份</p><p>米饭 4 碗</p>',
  notes: '<p>到店出示券码即可，节假日通用。</p>',
  soldNum: 86,
  stock: 12,
  ...more,
})

/**
 * Shared by the restaurants that don't override it. Others spread it into a new object to change
 * the address and keep the coordinates.
 */
const zone = { address: '澄川里邻里中心二楼', lat: '23.1064', lon: '113.3245' }

/**
 * restImg joins three addresses with commas, which is unambiguous because encoding turns a comma
 * within a name into %2C. The shop id appends 1 to the id, so "9" gives "91".
 */
const restaurant = (id: string, name: string, categoryId: string, more: object = {}) => ({
  id,
  name,
  categoryId,
  subName: '街坊常来的小馆子',
  coverImg: picture(`750x400-${name}`),
  shareUrl: `/api/web/restaurant?id=${id}`,
  sharePicture: picture(`750x400-${name}`),
  restImg: ['', 2, 3].map((number) => picture(`750x500-${name}${number}`)).join(),
  price: 58,
  openHours: '10:30-21:30',
  phone: '020-88880009',
  shopId: `${id}1`,
  content: '',
  packages: [] as ReturnType<typeof meal>[],
  zone,
  ...more,
})

/**
 * The restaurant with id 11 has null for price and zone, so readers must expect both. The last
 * twelve run from id 120 at price 12 to id 131 at price 23, alternating between two categories.
 */
export const sampleRestaurants = () => [
  restaurant('9', '川味小馆', sichuan, {
    subName: '成都师傅掌勺，辣度可以商量，孩子也有不辣的菜',
    price: 68.5,
    content:
      '<p>开在邻里中心二楼的小馆子，十二张桌子，师傅是成都人。豆瓣自己晒，辣椒每天现炒。</p><p>店里不收开瓶费，周末中午常常要等位，建议提前打电话。</p><p>有儿童椅和婴儿车的位置；带着狗也可以坐门口的两张桌子。</p>',
    packages: [
      meal('901', '川味小馆四人欢聚套餐', 268),
      meal('902', '双人午市套餐（工作日 11:00 至 14:00，含两碗米饭与一壶花茶）', 99.9, {
        label: '仅限工作日午市，需提前两小时预约，每桌限用一份',
        labelList: ['工作日午市', '免费停车两小时'],
        content: '<p>麻婆豆腐 1 份</p><p>时令蔬菜 1 份</p><p>米饭 2 碗</p><p>花茶 1 壶</p>',
        notes: '<p>请提前两小时致电预约，每桌限用一份，周末与节假日不可用。</p>',
        stock: 3,
      }),
    ],
    zone: { ...zone, address: '滨江路 1 号澄川里邻里中心二楼 206 号（扶梯上来右转，红灯笼那家）' },
  }),
  restaurant('10', '河畔茶楼', tea, {
    price: 45,
    openHours: '07:00-21:30',
    content: '<p>早茶供应到下午两点。</p>',
    packages: [
      meal('1001', '三代同堂早茶', 188, { content: '<p>虾饺 2 笼</p><p>肠粉 3 份</p><p>普洱 1 壶</p>' }),
    ],
  }),
  restaurant('11', '一间还没有菜单的新店', tea, { restImg: '', subName: '', price: null, zone: null }),
  ...shops.map(({ id, name, poster, avgPrice, start, end, contact, address }) =>
    restaurant(id, name, takeout, {
      coverImg: poster,
      price: avgPrice,
      openHours: `${start}-${end}`,
      phone: contact,
      zone: { ...zone, address },
    }),
  ),
  ...Array.from({ length: 12 }, (_, index) =>
    restaurant(String(120 + index), `巷子里的第 ${index + 1} 家小吃`, [sichuan, tea][index % 2], {
      price: 12 + index,
    }),
  ),
]
