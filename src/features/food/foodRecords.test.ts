import { expect, test } from 'vitest'
import { decodeJson } from '@/data/decodeJson'
import { FoodCart, FoodItem, toCartLine } from './foodRecords'

test('sends unused fields back unchanged, with numbers as numbers', () => {
  const sent = `{"id": "1", "price": 12, "specPrice": 12.50, "sales": 5.0, "sort": 3, "createTime": "2026-12-31T08:00:00Z",
    "categoryId": 1780000000000000123, "limitTime": ["08:00"], "specGroupVOS": [{"name": "辣度", "active": true}]}`
  const dish = FoodItem.fromJson(decodeJson(sent))
  expect(dish).toMatchObject({ foodNumber: 0, price: 12, specGroupVOS: [{ active: false }] })
  expect(JSON.parse(JSON.stringify(toCartLine(dish, { id: '5', name: '招牌' })))).toMatchObject({
    foodId: '1',
    menuId: '5',
    menuName: '招牌',
    foodNumber: 0,
    price: 12,
    specPrice: 12.5,
    sales: 5,
    sort: 3,
    createTime: '2026-12-31T08:00:00Z',
    categoryId: '1780000000000000123',
    limitTime: ['08:00'],
    menuIds: [],
  })
})

test('reads a cart without lines as empty, and rejects one with unreadable lines', () => {
  expect(FoodCart.fromJson({}).foodItems).toEqual([])
  expect(() => FoodCart.fromJson({ foodItems: [{ foodNumber: 'zwei' }] })).toThrow('foodNumber')
})
