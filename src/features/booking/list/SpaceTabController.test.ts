import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { SpaceTabController } from './SpaceTabController'

const around = useBackend()

test('shows the cached banners until new ones load', async () => {
  const path = '/v1/banner/list'
  const answer = (id: number) => around.backend.answer({ path, body: { code: 200, data: [{ id }] } })
  const ids = (tab: SpaceTabController) => tab.banners.map(({ id }) => id)
  await answer(1)
  await attachToPage(new SpaceTabController()).loadAndMarkCompleted()

  const tab = attachToPage(new SpaceTabController())
  await around.backend.answer({ path, status: 500 })
  await tab.loadAndMarkCompleted()
  expect(ids(tab)).toEqual(['1'])
  await answer(2)
  await tab.refresh()
  expect(ids(tab)).toEqual(['2'])
  expect((await around.backend.requests(path))[0].body).toEqual({ category: 5 })
})
