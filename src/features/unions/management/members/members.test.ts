import { expect, test } from 'vitest'
import { attachToPage } from '@/framework/controllers/testPages'
import { apiPost } from '@/net/apiClient'
import { toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { UnionUser } from '../../unionRecords'
import { memberOptions } from './memberOptions'
import { Decision } from './memberRequests'
import { UnionApplicationListController, UnionMemberListController } from './UnionMemberListController'
import { UnionMemberManageController } from './UnionMemberManageController'

const around = useBackend()

test.each<[string, string | undefined, string | null, string[]]>([
  ['an organiser with a member', '2', '0', ['设为管理员', '请出工会']],
  ['an organiser with a user without a role', '2', null, ['设为管理员', '请出工会']],
  ['an organiser with an administrator', '2', '1', ['取消管理员', '请出工会']],
  ['an organiser with another one', '2', '2', ['请出工会']],
  ['an administrator with a member', '1', '0', ['请出工会']],
  ['an administrator with another one', '1', '1', []],
  ['an administrator with the organiser', '1', '2', []],
  ['a member with another one', '0', '0', []],
  ['a user of unknown role with a member', undefined, '0', []],
])('lists what can be done by %s', (_who, ownAuth, unionsAuth, expected) => {
  const labels = (userId: string) =>
    memberOptions(ownAuth, UnionUser.make({ userId, unionsAuth })).map(({ label }) => label)
  expect([labels('n1'), labels('13800000000')]).toEqual([expected, []])
})

test('moves an approved applicant from the applications to the members', async () => {
  signInAs('13900000000')
  const input = { unionId: '1', type: 'audit' }
  const manage = attachToPage(new UnionMemberManageController(), input, '/unionsMemberManage')
  expect(manage.tab).toBe(1)
  await manage.loadAndMarkCompleted()
  await expect.poll(() => manage.applicationCount).toBe(3)

  const open = async <T extends UnionApplicationListController | UnionMemberListController>(list: T) => {
    Object.assign(list, { manage, page: manage.page })
    await list.loadList({ refresh: true })
    return list
  }
  const firstPage = new UnionApplicationListController()
  firstPage.pagingState.pageSize = 2
  expect([(await open(firstPage)).items!.length, manage.applicationCount]).toEqual([2, 3])
  const applications = await open(new UnionApplicationListController())
  const [first, second] = applications.items!

  await around.backend.answer({ path: '/v2/unionsUser/audit', body: { code: 500, message: '服务器忙' } })
  await expect(applications.audit(first, Decision.approve)).rejects.toThrow('服务器忙')
  expect(applications.items).toHaveLength(3)

  await applications.audit(first, Decision.approve)
  expect([applications.items!.length, toasts.at(-1)]).toEqual([2, '已通过'])
  await applications.audit(second, Decision.reject)
  expect([applications.items!.length, toasts.at(-1)]).toEqual([1, '已拒绝'])
  await expect.poll(() => manage.union!.totalCount).toBe(13)

  await applications.refreshSilentlyFromStart()
  const [third] = applications.items!
  // Another administrator decides meanwhile.
  await apiPost('/v2/unionsUser/audit', { data: { unionId: '1', id: third.id, status: Decision.reject } })
  await expect(applications.audit(third, Decision.approve)).rejects.toThrow('该成员不存在')
  applications.reloadIfStale()
  await expect.poll(() => applications.items).toEqual([])

  const members = await open(new UnionMemberListController())
  await members.loadList()
  const ids = members.items!.map(({ userId }) => userId)
  expect([ids.includes(first.userId), ids.includes(second.userId)]).toEqual([true, false])
})
