/*
 * Follows cards as they are dealt to two columns, first at the start and then after more have been
 * added.
 */
import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { show } from '../views/testViews'
import TwoColumns from './TwoColumns.vue'

test('adds cards to the shorter column and keeps them there', async () => {
  const scroller = document.body
  const items = ref([
    { id: 1, height: 90 },
    { id: 2, height: 40 },
    { id: 3, height: 40 },
  ])
  const place = show(() =>
    h(
      TwoColumns<{ id: number; height: number }>,
      { items: items.value, scroller, startMargin: 0, heightOf: ({ height }) => height },
      {
        default: ({ item }: { item: { id: number; height: number } }) =>
          h('p', { style: { height: `${item.height}px` } }, item.id),
      },
    ),
  )
  const columns = () => [...place.firstElementChild!.children].map(({ textContent }) => textContent)
  // Card 1 makes the first column 90 high. Card 2 goes to the empty second one, and so does card
  // 3, as 40 is less than 90.
  await expect.poll(columns).toEqual(['1', '23'])
  items.value = [...items.value, { id: 4, height: 40 }, { id: 5, height: 40 }]
  // At 90 and 80, card 4 goes to the second column, which makes it 120, so card 5 goes to the
  // first.
  await expect.poll(columns).toEqual(['15', '234'])
})
