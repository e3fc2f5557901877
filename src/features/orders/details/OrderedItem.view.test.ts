import { expect, test } from 'vitest'
import { h } from 'vue'
import { show } from '@/framework/views/testViews'
import OrderedItem from './OrderedItem.vue'

test.each([
  ['0.0', '免费x2'],
  [null, '￥0.0x2'],
  [25, '￥25.0x2'],
  ['12.50', '￥12.5x2'],
  [undefined, ''],
])('shows the price %j as "%s"', (price, text) => {
  const item = show(() => h(OrderedItem, { picture: null, name: '', price, count: 2, onTap: () => {} }))
  expect(item.textContent!.trim()).toBe(text)
})
