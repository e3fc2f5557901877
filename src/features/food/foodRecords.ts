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

/** Fields that the app doesn't use, but sends back unchanged. */
const carried = <K extends string>(...keys: K[]) =>
  Object.fromEntries(keys.map((key) => [key, carriedValue])) as Record<K, Rule<unknown>>
const carriedValue: Rule<unknown> = {
  ...any,
  write(held) {
    // `decodeJson` has kept numbers such as 5.0 as strings. Very long ones have to stay strings.
    const number = sentNumber(held)
    return number === undefined || Math.abs(number) > Number.MAX_SAFE_INTEGER ? held : number
  },
}

const units: Rule<number> = { name: 'units', read: (json) => whole.read(json) ?? 0, write: (held) => held }

/** Set by the app alone: the server's value is ignored. */
const mark: Rule<boolean> = { name: 'mark', read: () => false, write: (held) => held }

const specFields = { id: any, name: text, uuid: text, ...carried('edit'), active: mark }

/** An option of a dish, such as 微辣. */
const FoodSpecOption = record({ details: anyList, ...specFields })

export const FoodSpec = record({ details: list(FoodSpecOption), ...specFields })
export type FoodSpec = RecordOf<typeof FoodSpec>

/** The price of a dish with a combination of options. */
const FoodSku = record({
  ...carried('foodId', 'id', 'inventory', 'sales', 'stock', 'title', 'uuid'),
  /** Uuids of the options, in any order. */
  indexs: list(text),
  price: amount,
})

const FoodDetail = record({ ...carried('_index', '$cellEdit', '$index'), label: text, value: text })

/** A dish on the menu and on its page, or a line of a cart or a table's order. */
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
  id,
  /** The dish's id in a line of a cart or order. */
  foodId: id,
  foodName: text,
  foodNumber: units,
  hasSpec: whole,
  /** 1: it can be bought. */
  saltStatus: whole,
  monthSales: whole,
  price: amount,
  specPrice: amount,
  totalPrice: amount,
  poster: text,
  sampleImages: text,
  tags: text,
  extStr: list(FoodDetail),
  specGroupVOS: list(FoodSpec),
  specPriceVOS: list(FoodSku),
  /** Uuids of the chosen options. */
  spcItemId: list(text),
  specNames: text,
  /** The category of the menu that it was chosen from. */
  menuId: id,
  menuName: writeOnly,
})
export type FoodItem = RecordOf<typeof FoodItem>

export const toCartLine = (dish: FoodItem, category: Pick<MenuCategory, 'id' | 'name'>) =>
  FoodItem.make({ ...dish, foodId: dish.id, menuId: category.id, menuName: category.name })

export const FoodCart = record({
  foodItems: list(FoodItem),
  /** Without the delivery fee. */
  foodPrice: amount,
  freightPrice: amount,
  total: whole,
  totalPrice: amount,
})
export type FoodCart = RecordOf<typeof FoodCart>

export const MenuCategory = record({ id, name: text, items: list(FoodItem) })
export type MenuCategory = RecordOf<typeof MenuCategory>
