import { expect, test } from 'vitest'
import { FoodItem } from '../foodRecords'
import { priceWith, specsOf, withOptions } from './dishOptions'

const options = (...uuids: string[]) => ({ details: uuids.map((uuid) => ({ uuid, name: `${uuid}味` })) })
const dish = FoodItem.fromJson({
  specGroupVOS: [options('a1', 'a2'), options(), options('b1', 'b2')],
  specPriceVOS: [
    { indexs: ['b1', 'a1'], price: 1 },
    { indexs: ['a1'], price: 2 },
    { indexs: ['a2', 'b1'], price: 3 },
    { indexs: ['a2', 'b1'], price: 4 },
  ],
})
const choose = (...places: number[]) => specsOf(dish).map(({ details }, spec) => details[places[spec]])

test.each([
  { places: [0, 0], price: 1, what: 'in any order' },
  { places: [1, 0], price: 4, what: 'the last of several' },
  { places: [0, 1], price: undefined, what: 'none without a price from the shop' },
])('finds the price of the chosen options: $what', ({ places, price }) => {
  expect(priceWith(dish, choose(...places))).toBe(price)
})

test('puts the chosen options into the line of the cart', () => {
  const line = withOptions(dish, choose(1, 0), 4)
  expect(line).toMatchObject({ specPrice: 4, spcItemId: ['a2', 'b1'], specNames: 'a2味、b1味' })
  const active = line.specGroupVOS.flatMap(({ details }) => details.filter(({ active }) => active))
  expect(active.map(({ uuid }) => uuid)).toEqual(['a2', 'b1'])
})
