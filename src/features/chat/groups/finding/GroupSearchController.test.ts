import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { GroupSearchController } from './GroupSearchController'

const around = useBackend()

test('searches groups by name, and sends no request without one', async () => {
  const groups = attachToPage(new GroupSearchController())
  const names = async () =>
    (await around.backend.requests('/v1/openim/groupchat/page')).map(({ body }) => body.query)
  await groups.loadAndMarkCompleted()
  expect([groups.items, await names()]).toEqual([[], []])
  await groups.choose('快递')
  expect([groups.items!.length, await names()]).toEqual([1, [{ name: '快递' }]])
})
