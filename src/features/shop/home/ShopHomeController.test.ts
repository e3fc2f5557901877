import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { ShopHomeController } from './ShopHomeController'

const around = useBackend()
const products = '/v2/shop/product/page'

test('shows the parts that have loaded, and retries all others on a refresh', async () => {
  for (const path of [products, '/v2/product/category/tree'])
    await around.backend.answer({ path, status: 500 })
  const home = attachToPage(new ShopHomeController())
  await home.loadAndMarkCompleted()
  expect([home.banners.length, home.entries.length]).toEqual([3, 0])

  await expect.poll(() => home.items).toEqual([])
  await home.loadList({ refresh: true })
  expect(home.items).toHaveLength(10)
  await expect.poll(() => home.entries[0]).toMatchObject({ text: '粮油', id: '1' })
  expect((await around.backend.requests(products)).at(-1)!.body).toEqual({
    currentPage: 1,
    numPerPage: 10,
    query: { isRecommend: 1, name: null, codeNode: null, sortType: 1 },
  })
})
