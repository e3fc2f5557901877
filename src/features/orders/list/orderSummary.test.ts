import { expect, test } from 'vitest'
import { mayRefund, summarise } from './orderSummary'
import { TotalOrderRow } from './totalOrders'

const row = (orderType: number, snapshot: unknown) => TotalOrderRow.fromJson({ orderType, snapshot })
const dish = (number: number, poster = '') => ({ number, snapshot: { poster } })

test.each([
  ['an activity with a price', 1, { totalAmount: '12.0', peoples: 2 }, { price: '¥12.0', count: '/共2人' }],
  ['a free activity', 1, { totalAmount: 0, peoples: '2' }, { price: '免费', count: '/共2人' }],
  ['voluntary work', 1, { totalAmount: 0, businessType: 2, peoples: 2 }, { price: '', count: '' }],
  ['tickets', 17, { totalAmount: 12.5, count: 3 }, { price: '¥12.5', count: '/共3张' }],
  [
    'goods',
    3,
    { productOrderList: [{ count: 1, skuImg: 'a' }, { count: 2, skuImg: 'b' }, {}] },
    { pictures: ['a', 'b'], count: '共/3件' },
  ],
  ['two hours', 30, { showSessionNameList: ['14:00', '15:00'] }, { time: '14:00\n15:00', count: '' }],
  [
    'a dish',
    71,
    { items: [dish(2, 'a'), dish(1)], shopName: '面馆', createTime: '今天', realAmount: 9 },
    { pictures: ['a'], title: '面馆', time: '下单时间：今天', price: '¥9.0', count: '共3件' },
  ],
  [
    'several dishes',
    72,
    { items: [dish(1, 'a'), dish(1, 'b')], shopName: '面馆', realAmount: 0 },
    { pictures: ['a', 'b'], title: null, time: null, price: '免费' },
  ],
  ['a snapshot as text', 9, '{"restPackage":{"packageName":"套餐"}}', { title: '套餐' }],
  ['no readable snapshot', 9, '{"restPackage', { title: undefined, price: '' }],
  ['an unknown kind', 99, { totalAmount: 1 }, { pictures: [], title: null, price: '¥1.0' }],
])('summarises %s', (_what, orderType, snapshot, summary) => {
  expect(summarise(row(orderType, snapshot))).toMatchObject(summary)
})

test.each([
  [1, { enabledRefund: 1 }, true],
  [1, {}, true],
  [1, { enabledRefund: 0 }, false],
  [1, { enabledRefund: 1, businessType: 2 }, false],
  [30, { enabledRefund: 0 }, true],
])('an order of type %i with %o is refundable: %s', (orderType, snapshot, may) => {
  expect(mayRefund(row(orderType, snapshot))).toBe(may)
})
