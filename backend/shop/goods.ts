/*
 * Builds the shop's sample products and the tree of categories they are filed under. `product`
 * turns a short description into a full record with one variant per combination of attribute
 * values; `sampleProducts` uses it for four products written out by hand and for 36 that
 * `seasonal` computes. Products name their category by a code such as 1-2, which `categories`
 * derives from positions in `tree`, so reordering the tree would file them elsewhere.
 */
import { pickupPoints } from '../food/shops.ts'

/**
 * Encoding also covers commas, so `showImg` can join several addresses with them.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

export interface Variant {
  id: string
  productId: string
  /** Names of the attribute values, each followed by "#". */
  sku: string
  skuImg: string
  price: number
  stock: number
}

interface Given {
  shopId: string
  price: number
  category: string
  /** Attributes to choose from: `{ 颜色: ['米白', '靛蓝'] }`. */
  attributes?: Record<string, string[]>
  /** Stock of variants (default: 60), or null for a combination that doesn't exist. */
  stocks?: Record<string, number | null>
  formerPrice?: number
  subName?: string
  pickup?: boolean
  express?: boolean
  freight?: number
  isRecommend?: number
  content?: string
}

/**
 * The name doubles as the id, so it has to be unique. The sample carts refer to products by it as
 * well.
 */
function product(name: string, given: Given) {
  const { attributes = { 规格: ['标准装'] }, stocks = {}, price, category, shopId } = given
  // Starts from one empty combination and extends each by all values of the next attribute. Three
  // colours and two sizes give six combinations, with the size changing fastest.
  const combinations = Object.values(attributes).reduce<string[][]>(
    (made, values) => made.flatMap((one) => values.map((value) => [...one, value])),
    [[]],
  )
  // The price rises by 6 with the position before filtering, so a combination that is left out
  // doesn't shift the others: from a base of 66, the fifth costs 66 + 4 * 6 = 90. A stock of 0
  // stays 0 and keeps its variant, while null removes it.
  const variants = combinations
    .map((names, index): Variant & { isMade: boolean } => {
      const id = names.join(' ')
      return {
        id,
        productId: name,
        sku: names.map((value) => `${value}#`).join(''),
        skuImg: picture(index ? `${name} ${id}` : name),
        price: price + index * 6,
        stock: stocks[id] ?? 60,
        isMade: stocks[id] !== null,
      }
    })
    .filter(({ isMade }) => isMade)
  // Lists all values, including those that lack a variant in some combination.
  const attributeList = Object.entries(attributes).map(([attrName, values]) => ({
    id: attrName,
    productId: name,
    attrName,
    attrValueList: values.map((valueName) => ({
      id: `${attrName}-${valueName}`,
      attrId: attrName,
      valueName,
    })),
  }))
  // `showPrice` is the current price, while `price` holds the former one, or 0 if there is none.
  // `soldNum` follows from the name and the price, so it is the same on each run and stays below
  // 900.
  return {
    id: name,
    name,
    subName: given.subName ?? '邻里直供，当天备货',
    showPrice: price,
    price: given.formerPrice ?? 0,
    coverImg: picture(name),
    showImg: ['', 2, 3].map((number) => picture(`750x542-${name}${number}`)).join(),
    shareImg: picture(name),
    shareUrl: `/api/web/goods?id=${encodeURIComponent(name)}`,
    content:
      given.content ??
      `<p>${name}由附近的小店备货，签收后七天内可以退换。</p><p><img src="${picture(`750x500-${name}4`)}"></p><p>请置于阴凉干燥处。</p>`,
    attributeList,
    enablePickup: Number(given.pickup ?? true),
    enableExpress: Number(given.express ?? true),
    address: pickupPoints[0].name,
    freight: given.freight ?? 0,
    shopId,
    soldNum: (name.length * 53 + Math.round(price) * 7) % 900,
    categoryNode: category,
    isRecommend: given.isRecommend ?? 0,
    variants,
  }
}
export type Product = ReturnType<typeof product>

export const shopNames: Record<string, string> = { 301: '乡里粮铺', 302: '白云茶舍', 303: '巷口花店' }

const seasons = ['春采', '夏令', '秋收', '冬藏']
const things = ['手工挂面', '蜂蜜', '菜籽油', '陶土花盆', '棉麻桌布', '桂花糕', '竹编果篮', '小米', '番茄酱']

/**
 * `column` selects the shop, the category and part of the price, so the list of categories needs
 * one entry for each of `things`, in the same order. Columns 0, 3 and 6 get a former price.
 */
function seasonal(season: string, row: number, thing: string, column: number) {
  // Row 1, column 3 gives 12 + 50 + 0.5 = 62.5. The remainder keeps prices below 82.
  const price = 12 + ((row * 17 + column * 11) % 70) + (column % 2) / 2
  return product(`${season}${thing}`, {
    shopId: ['301', '302', '303'][column % 3],
    price,
    category: ['1-2', '1-3', '1-4', '4-1', '4-2', '2-2', '4-1', '1-1', '1-5'][column],
    formerPrice: column % 3 ? 0 : Math.ceil(price * 1.2),
    isRecommend: Number(row < 2),
  })
}

/**
 * A function rather than a list, so that each call makes new products whose stock can change
 * separately.
 */
export const sampleProducts = () => [
  product('本地农家新米', {
    shopId: '301',
    price: 39.9,
    category: '1-1',
    attributes: { 规格: ['5千克装', '10千克装'] },
    formerPrice: 49,
    freight: 6,
    isRecommend: 1,
  }),
  product('山泉冷泡茶礼盒（含玻璃壶与两只杯子）', {
    shopId: '302',
    price: 128,
    category: '2-1',
    attributes: { 口味: ['白茶 12 包', '乌龙 12 包', '茉莉 12 包（夏季限定，配一张手写的冲泡说明）'] },
    subName: '高山头春茶，冷水三分钟出味；礼盒可以代写贺卡，送到邻居家门口也不会碰碎',
    pickup: false,
    isRecommend: 1,
  }),
  product('周末鲜花束', {
    shopId: '303',
    price: 49,
    category: '3-1',
    attributes: { 花材: ['当季混搭', '向日葵'] },
    stocks: { 向日葵: 2 },
    express: false,
    isRecommend: 1,
  }),
  product('澄川里帆布围裙', {
    shopId: '303',
    price: 66,
    category: '4-2',
    attributes: { 颜色: ['米白', '靛蓝', '苔绿'], 尺码: ['M', 'L'] },
    stocks: { '米白 L': 2, '靛蓝 M': 0, '苔绿 L': null },
    formerPrice: 88,
    freight: 8,
    isRecommend: 1,
  }),
  ...seasons.flatMap((season, row) => things.map((thing, column) => seasonal(season, row, thing, column))),
]

/**
 * The position of a key gives the first number of the code and that of a child the second, so 织物
 * is 4-2. An empty list makes a category without children.
 */
const tree: Record<string, string[]> = {
  粮油: ['米面杂粮', '手工挂面', '蜂蜜甜品', '食用油', '酱料腌菜（附近作坊自制）'],
  茶点: ['茶叶', '糕饼', '咖啡'],
  鲜花: ['花束'],
  居家: ['器物', '织物', '收纳', '清洁'],
  文具: [],
  玩具: ['木作', '拼图'],
  宠物: ['猫粮'],
}

/**
 * `code` is the same position as a number: 4-2 becomes 402, and a plain 4 stays 4.
 */
const category = (categoryName: string, codeNode: string, children: object[]) => ({
  id: `category${codeNode}`,
  code: Number(codeNode.replace('-', '0')),
  codeNode,
  categoryName,
  categoryImg: picture(categoryName),
  children,
})

export const categories = Object.entries(tree).map(([name, below], index) =>
  category(
    name,
    `${index + 1}`,
    below.map((child, place) => category(child, `${index + 1}-${place + 1}`, [])),
  ),
)
