import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/enums'
import { pages } from '@/framework/navigation/pageStack'
import { signInAs, useBackend } from '@/net/testBackend'
import { UnionsDetailController } from './UnionsDetailController'

const around = useBackend()
useTestPages('/unionsDetail')

const detailPath = '/v2/unions/detail'
const joinPath = '/v2/unionsUser/add'
const open = async (id: string) =>
  (await openController(UnionsDetailController, '/unionsDetail', { arguments: { id } })).controller
const sent = async (path: string) => (await around.backend.requests(path)).length

/** As the page shows them. */
const relation = ({ isMember, hasApplied, isOrganiser, isManager }: UnionsDetailController) =>
  Object.entries({ isMember, hasApplied, isOrganiser, isManager })
    .filter(([, holds]) => holds)
    .map(([name]) => name)

test.each([
  { user: '', relations: [] },
  { user: '13800000000', relations: [] },
  { user: '13700000000', relations: ['isMember', 'isManager'] },
  { user: '13900000000', relations: ['isMember', 'isOrganiser', 'isManager'] },
])('the user "$user" is $relations to a union', async ({ user, relations }) => {
  signInAs(user)
  const detail = await open('1')
  expect(relation(detail)).toEqual(relations)
  await expect.poll(() => [detail.memories.length, detail.activities.length]).toEqual([16, 3])
  expect(around.logins).toBe(0)
})

test('a union can be read about without its memories and activities, and tried again when it didn’t come', async () => {
  for (const path of ['/v2/unionsMemory/page', '/v2/activity/pageUnions'])
    await around.backend.answer({ path, status: 500 })
  const detail = await open('1')
  expect([detail.loadingStatus, detail.union.name]).toEqual([QVLoadingStatus.completed, '澄川里羽毛球工会'])

  await around.backend.answer({ path: detailPath, body: { code: 200, data: null } })
  expect((await open('1')).loadingStatus).toBe(QVLoadingStatus.failed)
})

test('a union takes in whoever asks, and who leaves is a stranger again', async () => {
  const detail = await open('4')
  await detail.join()
  await expect.poll(() => relation(detail)).toEqual(['isMember'])

  const left = detail.confirmExit()
  await expect.poll(() => pages.routes.at(-1)?.view.props).toMatchObject({ title: '确定退出工会吗？' })
  pages.routes.at(-1)!.close(true)
  await left
  await expect.poll(() => relation(detail)).toEqual([])
})

test('a request to join whose response was lost is not sent again', async () => {
  const detail = await open('1')
  await around.backend.answer({ path: joinPath, drop: 'answer' })
  await detail.join()
  await detail.join()
  expect([relation(detail), await sent(joinPath)]).toEqual([['hasApplied'], 1])
})
