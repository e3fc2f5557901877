import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { Sort, ShopProductListController } from './ShopProductListController'

const around = useBackend()
const path = '/v2/shop/product/page'

async function open(input = {}) {
  const list = attachToPage(new ShopProductListController(), input)
  await list.loadAndMarkCompleted()
  await expect.poll(() => list.categoryTree.length).toBeGreaterThan(0)
  return list
}
const lastQuery = async () => (await around.backend.requests(path)).at(-1)!.body.query

test('reverses the price order on each tap, even after another order', async () => {
  const list = await open({ searchWords: '蜂蜜' })
  expect(await lastQuery()).toEqual({ isRecommend: 0, name: '蜂蜜', codeNode: '', sortType: 1 })
  const asked = []
  for (const tap of ['price', 'price', 'sales', 'price'] as const) {
    await (tap === 'price' ? list.sortByPrice() : list.sortBy(Sort.sales))
    asked.push(((await lastQuery()) as { sortType: number }).sortType)
  }
  expect(asked).toEqual([4, 3, 2, 4])
})

test.each([
  { taps: 'nothing', codeNode: '' },
  { taps: 'reset', codeNode: '1' },
  { taps: 'one', codeNode: '1-2' },
  { taps: 'one and again', codeNode: '1' },
])(
  'filters by "$codeNode" within a category after these taps and 确定: $taps',
  async ({ taps, codeNode }) => {
    const list = await open({ cid: '1' })
    expect(await lastQuery()).toMatchObject({ codeNode: '1' })
    const category = list.categoryTree[0].children[1]
    if (taps === 'reset') list.resetFilter()
    if (taps.startsWith('one')) list.toggleCategory(category)
    if (taps.endsWith('again')) list.toggleCategory(category)
    await list.confirmFilter()
    expect(await lastQuery()).toMatchObject({ codeNode })
  },
)
