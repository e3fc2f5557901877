import { expect, test } from 'vitest'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import type { UnionInfo } from '../unionRecords'
import { joinUnion } from '../unionRequests'
import { UnionsListController } from './UnionsListController'

const around = useBackend()
useTestPages('/unionsList')

const open = async () => (await openController(UnionsListController, '/unionsList')).controller
const namesOf = (unions: UnionInfo[] | null) => unions?.map(({ name }) => name)

test('loads the unions of the community and those of the user', async () => {
  await currentCommunity.choose('1')
  signInAs('13900000000')
  const unions = await open()
  expect(unions.items).toHaveLength(10)
  await expect
    .poll(() => [unions.joined, unions.created].map(namesOf))
    .toEqual([['河岸晨跑团'], ['澄川里羽毛球工会']])

  await joinUnion('4')
  markActivitiesAndUnionsChanged()
  unions.reloadIfStale()
  await expect.poll(() => namesOf(unions.joined)).toEqual(['河岸晨跑团', '阳台种菜互助会'])
})

test('filters by level and skips levels without a name', async () => {
  const data = [{ nickname: 'Lv.3', level: 3 }, { level: 4 }, { nickname: 5, level: 5 }]
  await around.backend.answer({ path: '/v2/unions/rangLevel', body: { code: 200, data } })
  const unions = await open()
  await expect.poll(() => unions.levels.map(({ label }) => label)).toEqual(['全部', 'Lv.3'])
  await unions.choose([unions.levels[1]])
  expect(unions.items?.every(({ level }) => level === 3)).toBe(true)
  const asked = await around.backend.requests('/v2/unions/page')
  expect(asked.at(-1)!.body.query).toMatchObject({ level: '3' })
})

test('shows guests the unions, and doesn’t ask them to sign in after a 401', async () => {
  signInAs('')
  const unions = await open()
  expect([unions.items?.length, unions.joined, unions.created]).toEqual([10, [], []])
  await around.backend.answer({ path: '*', times: 5, body: { code: 401, message: '请先登录' } })
  await open()
  expect(around.logins).toBe(0)
})
