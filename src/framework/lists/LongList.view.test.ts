/*
 * Scrolls far down a list of a thousand rows and checks that the right row is at the edge, can be
 * hit and is one of few in the document. Fixed heights, 100 for the head and 50 for a row, make
 * the positions exact.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { h } from 'vue'
import { show } from '../views/testViews'
import LongList from './LongList.vue'

test('renders only the visible rows of a thousand, below a head that scrolls with them', async () => {
  const place = show(() =>
    h('div', { style: 'height: 400px' }, [
      h(
        LongList<number>,
        { rows: [...Array(1000).keys()] },
        {
          head: () => h('h1', { style: 'height: 100px' }, '积分'),
          default: ({ item }: { item: number }) => h('p', { style: 'height: 50px' }, `第${item}行`),
        },
      ),
    ]),
  )
  const top = (text: string) => page.getByText(text, { exact: true }).element().getBoundingClientRect().top
  await expect.element(page.getByText('第1行', { exact: true })).toBeVisible()
  expect([top('第0行'), top('第1行')]).toEqual([top('积分') + 100, top('积分') + 150])
  const scroller = place.querySelector('ul')!.parentElement!
  // The head and 600 rows are above this position, 30100 in all, so row 600 starts exactly at the
  // upper edge.
  scroller.scrollTop = 100 + 50 * 600
  const { left, top: edge } = scroller.getBoundingClientRect()
  await expect.poll(() => top('第600行')).toBe(edge)
  // Rows can be tapped before the list has stopped.
  expect(document.elementFromPoint(left + 10, edge + 10)?.textContent).toBe('第600行')
  // Eight rows fill the 400 pixels. The limit leaves space for some rendered beyond the edges.
  expect(place.querySelectorAll('li').length).toBeLessThan(50)
})
