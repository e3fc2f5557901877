/*
 * Tests that the restaurant and scenic lists still load when a secondary request fails. Each test
 * first makes the backend fail one path, then attaches a controller to a page and loads it.
 */
import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { useBackend } from '@/net/testBackend'
import { RestaurantListController } from './restaurants/list/RestaurantListController'
import { ScenicListController } from './scenic/list/ScenicListController'

const around = useBackend()

test('shows the restaurants if the banners fail to load', async () => {
  await around.backend.answer({ path: '/v1/banner/list', status: 500 })
  const restaurants = attachToPage(new RestaurantListController(), {}, '/restaurantList')
  await restaurants.loadAndMarkCompleted()
  expect(restaurants.loadingStatus).toBe(QVLoadingStatus.completed)
  expect(restaurants.categories.map(({ name }) => name)).toEqual(['全部', '川菜', '茶点', '外卖'])
  expect(restaurants.banners).toEqual([])
})

test('filters scenic spots, and loads a failed filter menu with the next refresh', async () => {
  await around.backend.answer({ path: '/v1/fun/sort', status: 500 })
  const spots = attachToPage(new ScenicListController(), {}, '/scenicList')
  await spots.loadAndMarkCompleted()
  // Polled, because the menus may arrive after the load has completed.
  await expect.poll(() => spots.menus.cate).toHaveLength(4)
  // The sort menu, whose request failed, has a single entry, yet the ten spots are listed.
  expect([spots.items?.length, spots.menus.basicSort.length]).toEqual([10, 1])

  await spots.choose({ basicSort: 1, cate: '展览' })
  // Choosing a filter refreshes the list, which also requests the failed menu again.
  await expect.poll(() => spots.menus.basicSort).toHaveLength(3)
  // The choice -1 means no filter in either menu and is sent as an empty text.
  await spots.choose({ ...spots.filter, basicSort: -1, cate: '-1' })
  await spots.search(' 湿地 ')
  expect(spots.items?.map(({ name }) => name)).toEqual(['澄川湿地公园'])
  const requests = await around.backend.requests('/v1/fun/plus/page')
  // The four requests come from the load, the filter, its reset and the search, whose text is sent
  // without the spaces around it.
  expect(requests.map(({ body }) => (body as { query: unknown }).query)).toEqual([
    { basicSort: '', name: '' },
    { basicSort: 1, name: '展览' },
    { basicSort: '', name: '' },
    { basicSort: '', name: '', keyword: '湿地' },
  ])
})
