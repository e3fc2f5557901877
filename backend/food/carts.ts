import { Refusal, signedIn, type Call } from '../routes.ts'
import { eachInWorld } from '../world.ts'
import { menus, type Dish } from './menus.ts'
import { shops } from './shops.ts'

export interface SentItem {
  foodId: string
  foodNumber: number
  spcItemId: string[]
  specNames: string | null
  menuId: string
}
type Line = SentItem & Dish & { totalPrice: number }

export const freight = 5

const delivers = (shopId: string) => !!shops.find(({ id }) => id === shopId)?.deliveryMethod.includes('1')

const round = (amount: number) => Math.round(amount * 100) / 100
export const sumOf = (lines: Line[]) => round(lines.reduce((sum, { totalPrice }) => sum + totalPrice, 0))

export function lineOf(shopId: string, { foodId, foodNumber, spcItemId, specNames, menuId }: SentItem): Line {
  const categories = menus[shopId] ?? []
  const dish = categories.flatMap(({ items }) => items).find(({ id }) => id === foodId)
  if (!dish?.saltStatus) throw new Refusal(500, `${dish?.foodName ?? '菜品'}已售罄`)
  const isChosen = ({ indexs }: { indexs: string[] }) =>
    indexs.length === spcItemId.length && indexs.every((index) => spcItemId.includes(index))
  const price = dish.specPriceVOS.find(isChosen)?.price ?? dish.price
  const totalPrice = round(price * foodNumber)
  return { ...dish, foodId, foodNumber, spcItemId, specNames, menuId, price, totalPrice }
}

const linesOf = eachInWorld((): Line[] => [])

const keyOf = (call: Pick<Call, 'body' | 'user' | 'secretKey'>) => {
  const { shopId, isEatInShop } = call.body
  return isEatInShop ? `table ${tableOf(call)}` : `${shopId} ${signedIn(call as Call).userId}`
}
/** Users who haven't scanned a code have a table of their own. */
export const tableOf = ({ secretKey, user }: Pick<Call, 'user' | 'secretKey'>) =>
  secretKey || `of ${user?.userId}`

type TableCall = Pick<Call, 'body' | 'user' | 'secretKey' | 'world'>
export const cartLines = (call: TableCall) => linesOf(call.world, keyOf(call))

export function cartOf(call: TableCall) {
  const foodItems = cartLines(call)
  const foodPrice = sumOf(foodItems)
  const { isEatInShop, shopId } = call.body
  const freightPrice = isEatInShop || !delivers(shopId) || !foodItems.length ? 0 : freight
  return {
    foodItems,
    foodPrice,
    freightPrice,
    total: foodItems.reduce((sum, { foodNumber }) => sum + foodNumber, 0),
    totalPrice: round(foodPrice + freightPrice),
  }
}

/** `op` 0 sets the count of a line, 1 adds to it. */
export function changeCart(call: TableCall) {
  const { item, op, shopId }: { item: SentItem; op: number; shopId: string } = call.body as never
  const lines = cartLines(call)
  const isSame = (line: Line) =>
    line.foodId === item.foodId && line.spcItemId.join() === item.spcItemId.join()
  const at = lines.findIndex(isSame)
  const foodNumber = op === 1 ? (lines[at]?.foodNumber ?? 0) + item.foodNumber : item.foodNumber
  const changed = foodNumber > 0 ? [lineOf(shopId, { ...item, foodNumber })] : []
  lines.splice(at < 0 ? lines.length : at, at < 0 ? 0 : 1, ...changed)
}

export const emptyCart = (call: TableCall) => void cartLines(call).splice(0)
