/**
 * Builds the sample menus, one written out by hand and one generated by arithmetic, so that it is
 * long yet identical on every start. Entries begin with common defaults, and the extra fields
 * passed for a dish override them, including the option groups and prices worked out for dishes
 * with choices. The result is one record keyed by shop id.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

interface Option {
  name: string
  uuid: string
}
export interface Dish {
  id: string
  foodName: string
  price: number
  poster: string
  sampleImages: string
  monthSales: number
  /** 1: on sale. */
  saltStatus: number
  hasSpec: number
  tags: string
  extStr: { label: string; value: string }[]
  specGroupVOS: { id: string; name: string; details: Option[] }[]
  /**
   * `indexs` holds one option name per group, in the order of the groups. `price` is the full
   * price of that combination, not a surcharge.
   */
  specPriceVOS: { indexs: string[]; price: number }[]
}
interface Category {
  id: string
  name: string
  items: Dish[]
}

/**
 * `more` is spread last, so it can replace any default, even the id. The default sales figure
 * follows from name and price: 米饭 at 2 yuan gives (2 * 37 + 2 * 11) % 400 = 96.
 */
const dish = (foodName: string, price: number, more: Partial<Dish> = {}): Dish => ({
  id: foodName,
  foodName,
  price,
  poster: picture(foodName),
  sampleImages: picture(foodName),
  monthSales: (foodName.length * 37 + Math.round(price) * 11) % 400,
  saltStatus: 1,
  hasSpec: 0,
  tags: '',
  extStr: [],
  specGroupVOS: [],
  specPriceVOS: [],
  ...more,
})

/** Options of a dish, with their surcharges in yuan: `{ 加料: { 加面: 4 } }`. */
function specs(price: number, groups: Record<string, Record<string, number>>): Partial<Dish> {
  // Starts from one empty combination at the base price, and each group multiplies the list by its
  // options. The beef noodles get 3 * 4 = 12 combinations, and 微辣 with 加面 costs 22 + 0 + 4 = 26.
  const combinations = Object.values(groups).reduce<{ indexs: string[]; price: number }[]>(
    (made, options) =>
      made.flatMap((one) =>
        Object.entries(options).map(([name, more]) => ({
          indexs: [...one.indexs, name],
          price: one.price + more,
        })),
      ),
    [{ indexs: [], price }],
  )
  // An option's name doubles as its `uuid`, so the names in `indexs` also match the options by
  // `uuid`.
  return {
    hasSpec: 1,
    specGroupVOS: Object.entries(groups).map(([name, options]) => ({
      id: name,
      name,
      details: Object.keys(options).map((name) => ({ name, uuid: name })),
    })),
    specPriceVOS: combinations,
  }
}

const heat = { 微辣: 0, 中辣: 0, 特辣: 0 }

const noodleShop: Category[] = [
  {
    id: '5',
    name: '招牌',
    items: [
      dish('红烧牛肉面', 22, {
        ...specs(22, { 辣度: heat, 加料: { 不加料: 0, 加面: 4, 加卤蛋: 2.5, '加一份牛肉（约八十克）': 12 } }),
        monthSales: 1286,
        tags: '招牌,现熬牛骨汤',
        extStr: [
          { label: '主料', value: '牛腱、手工面' },
          { label: '份量', value: '约 650 克，面可免费续一次；汤底每天清晨五点开始熬，售完为止。' },
          { label: '过敏提示', value: '含麸质、大豆' },
        ],
      }),
      dish('水煮鱼', 68, specs(68, { 辣度: heat })),
      dish('卤牛腱（每日限量二十份，配自制蒜泥与香醋，提前一天预订更稳妥）', 38, { saltStatus: 0 }),
    ],
  },
  {
    id: '6',
    name: '凉菜小食',
    items: [dish('凉拌黄瓜', 9.5), dish('卤水拼盘', 26), dish('葱油饼', 6), dish('红油抄手', 14)],
  },
  { id: '7', name: '主食', items: [dish('米饭', 2), dish('阳春面', 10), dish('蛋炒饭', 16)] },
  {
    id: '8',
    name: '汤羹与时令炖品',
    items: [dish('番茄牛尾汤', 32), dish('玉米排骨汤', 28), dish('紫菜蛋花汤', 8)],
  },
  {
    id: '9',
    name: '饮品',
    items: [
      dish('酸梅汤', 6.5),
      dish('手打柠檬茶', 12, specs(12, { 温度: { 少冰: 0, 去冰: 0, 热: 0 }, 甜度: { 五分甜: 0, 全糖: 0 } })),
      dish('豆浆', 4),
    ],
  },
]

const kinds = ['小炒', '蒸菜', '炖汤', '面点', '凉菜', '烧腊', '粥品', '砂锅']
const ways = ['清炒', '红烧', '蒜蓉', '酱爆', '葱油', '香煎', '椒盐']
const goods = ['时蔬', '豆腐', '鸡丁', '虾仁', '排骨', '鲈鱼', '茄子', '肉片', '土豆', '菌菇', '牛柳']

/**
 * Category sizes repeat as 3, 22, 8 and 17 dishes. The window number rises after each round of the
 * eight kinds, so category 9 is 蒸菜2号窗.
 */
const canteen: Category[] = Array.from({ length: 40 }, (_, category) => ({
  id: `c${category}`,
  name: `${kinds[category % kinds.length]}${Math.floor(category / kinds.length) + 1}号窗`,
  items: Array.from({ length: [3, 22, 8, 17][category % 4] }, (_, index) => {
    // 7 and 11 are the lengths of `ways` and `goods` and must follow them. Names recur across
    // categories: `c0-0` and `c2-5` are both 清炒时蔬, which is why the id is built from the position.
    const name = `${ways[(category + index) % 7]}${goods[(category * 3 + index) % 11]}`
    return dish(name, 8 + ((category * 7 + index * 3) % 30), { id: `c${category}-${index}` })
  }),
}))

/** Keyed by shop. */
export const menus: Record<string, Category[]> = { 71: noodleShop, 72: canteen }
