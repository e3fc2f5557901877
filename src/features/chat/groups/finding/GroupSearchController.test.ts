import { expect, test } from 'vitest'
import { standOnPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { GroupSearchController } from './GroupSearchController'

const around = useBackend()

test('what is being typed is searched for once it is submitted', async () => {
  const groups = standOnPage(new GroupSearchController())
  const names = async () =>
    (await around.backend.requests('/v1/openim/groupchat/page')).map(({ body }) => body.query)
  groups.searchText = '快递'
  await groups.refreshSilentlyFromStart()
  expect(await names()).toEqual([])
  await groups.search()
  expect(groups.items).toHaveLength(1)
  groups.searchText = '快递柜'
  await groups.refreshSilentlyFromStart()
  expect(await names()).toEqual([{ name: '快递' }, { name: '快递' }])
})
