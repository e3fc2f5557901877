import { sentNumber } from '@/data/json'
import {
  amount,
  any,
  anyList,
  id,
  list,
  record,
  text,
  whole,
  writeOnly,
  type RecordOf,
  type Rule,
} from '@/data/records'

/** What the app only carries along goes back as it came. */
const carried = <K extends string>(...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, carriedValue])) as Record<K, Rule<unknown>>
const carriedValue: Rule<unknown> = {
  ...any,
  write(held) {
    // 5.0 has arrived as its text, and so has a number with more digits than JavaScript knows.
    const number = sentNumber(held)
    return number === undefined || Math.abs(number) > Number.MAX_SAFE_INTEGER ? held : number
  },
}

/** Units in the cart; none when the server doesn't say. */
const units: Rule<number> = { name: 'units', read: (json) => whole.read(json) ?? 0, write: (held) => held }

/** Whether a value is the chosen one, which only the app knows. */
const mark: Rule<boolean> = { name: 'mark', read: () => false, write: (held) => held }

const specFields = { id: any, name: text, uuid: text, ...carried('edit'), active: mark }

/** One of the values that a specification can have, such as 微辣. */
const FoodSpecOption = record({ details: anyList, ...specFields })

/** What is to be chosen for a dish, such as how hot it is. */
export const FoodSpec = record({ details: list(FoodSpecOption), ...specFields })
export type FoodSpec = RecordOf<typeof FoodSpec>

/** The price of a dish with certain options. */
const FoodSku = record({
  ...carried('foodId', 'id', 'inventory', 'sales', 'stock', 'title', 'uuid'),
  /** The uuids of the options, in any order. */
  indexs: list(text),
  price: amount,
})

const FoodDetail = record({ ...carried('_index', '$cellEdit', '$index'), label: text, value: text })

/** A dish: on the menu, on its own page, in a cart and in the order of a table. */
export const FoodItem = record({
  ...carried(
    'categoryId',
    'categoryName',
    'count',
    'createTime',
    'createUserId',
    'createUserName',
    'foodDescription',
    'foodUnit',
    'hideType',
    'info',
    'introduce',
    'inventory',
    'isMust',
    'isSpecial',
    'limitDateEnd',
    'limitDateStart',
    'limitTimeEnd',
    'limitTimeStart',
    'limitType',
    'limitWeek',
    'recommendSortNo',
    'recommendStatusAt',
    'sales',
    'shopId',
    'shopName',
    'sort',
    'specCount',
    'statusAt',
    'stock',
    'type',
    'updateTime',
    'updateUserId',
    'updateUserName',
    'priceId',
  ),
  limitDate: anyList,
  limitTime: anyList,
  limitWeekArr: anyList,
  menuIds: anyList,
  menuNames: anyList,
  /** Of a dish on the menu or on its own page. */
  id,
  /** Of the dish that a line of a cart or an order is about. */
  foodId: id,
  foodName: text,
  /** How many of it are in the cart, or in the order. */
  foodNumber: units,
  /** 1: its specifications are to be chosen. */
  hasSpec: whole,
  /** 1: it can be bought. */
  saltStatus: whole,
  monthSales: whole,
  price: amount,
  /** With the chosen options. */
  specPrice: amount,
  totalPrice: amount,
  poster: text,
  sampleImages: text,
  /** With commas between them. */
  tags: text,
  extStr: list(FoodDetail),
  specGroupVOS: list(FoodSpec),
  specPriceVOS: list(FoodSku),
  /** The uuids of the chosen options, and their names. */
  spcItemId: list(text),
  specNames: text,
  /** The category of the menu from which it was chosen. */
  menuId: id,
  menuName: writeOnly,
})
export type FoodItem = RecordOf<typeof FoodItem>

/** A dish as a line of a cart, as it is chosen from a category of the menu. */
export const toCartLine = (dish: FoodItem, category: Pick<MenuCategory, 'id' | 'name'>) =>
  FoodItem.make({ ...dish, foodId: dish.id, menuId: category.id, menuName: category.name })

/** What a shop's customer, or a table, has chosen so far. */
export const FoodCart = record({
  foodItems: list(FoodItem),
  /** Without the delivery. */
  foodPrice: amount,
  freightPrice: amount,
  total: whole,
  totalPrice: amount,
})
export type FoodCart = RecordOf<typeof FoodCart>

/** A category of a shop's menu. */
export const MenuCategory = record({ id, name: text, items: list(FoodItem) })
export type MenuCategory = RecordOf<typeof MenuCategory>
