/*
 * Tests the union page against the test backend: the user's relation to a union, partial and
 * complete load failures, and joining and leaving. The relation is compared as a list of the
 * getters that are true, which also shows that no unexpected one holds.
 */
import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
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

const relation = ({ isMember, hasApplied, isOrganiser, isManager }: UnionsDetailController) =>
  Object.entries({ isMember, hasApplied, isOrganiser, isManager })
    .filter(([, holds]) => holds)
    .map(([name]) => name)

// The organiser counts as a manager too. An empty user is a guest, who has no relation but still
// sees the memories and activities.
test.each([
  { user: '', relations: [] },
  { user: '13800000000', relations: [] },
  { user: '13700000000', relations: ['isMember', 'isManager'] },
  { user: '13900000000', relations: ['isMember', 'isOrganiser', 'isManager'] },
])('for the user "$user" the relations are $relations', async ({ user, relations }) => {
  signInAs(user)
  const detail = await open('1')
  expect(relation(detail)).toEqual(relations)
  await expect.poll(() => [detail.memories.length, detail.activities.length]).toEqual([16, 3])
  // Opening the page must not ask even a guest to sign in.
  expect(around.logins).toBe(0)
})

test('shows the union if its memories and activities fail to load', async () => {
  // Only the two side lists fail here, so the page must still complete with the union's name.
  for (const path of ['/v2/unionsMemory/page', '/v2/activity/pageUnions'])
    await around.backend.answer({ path, status: 500 })
  const detail = await open('1')
  expect([detail.loadingStatus, detail.union.name]).toEqual([QVLoadingStatus.completed, '澄川里羽毛球工会'])

  // Without the union itself there is nothing to show, so the load has to fail.
  await around.backend.answer({ path: detailPath, body: { code: 200, data: null } })
  expect((await open('1')).loadingStatus).toBe(QVLoadingStatus.failed)
})

test('joins and leaves a union', async () => {
  const detail = await open('4')
  await detail.join()
  await expect.poll(() => relation(detail)).toEqual(['isMember'])

  // Not awaited yet, because the promise waits for the dialog that is answered below.
  const left = detail.confirmExit()
  await expect.poll(() => pages.routes.at(-1)?.view.props).toMatchObject({ title: '确定退出工会吗？' })
  pages.routes.at(-1)!.close(true)
  await left
  await expect.poll(() => relation(detail)).toEqual([])
})

test('doesn’t send a request to join again after a lost response', async () => {
  const detail = await open('1')
  // The backend receives the request although its answer is lost. The reloaded membership then
  // reads as applied, so the second call sends nothing and the count stays at 1.
  await around.backend.answer({ path: joinPath, drop: 'answer' })
  await detail.join()
  await detail.join()
  expect([relation(detail), await sent(joinPath)]).toEqual([['hasApplied'], 1])
})
