import { beforeEach, expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { globalSettings } from '@/data/globalSettings'
import { storeImUserId, storeImUserSig } from '@/data/storedKeys'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { callSignOutListeners } from '@/session/sessionListeners'
import { autoLoginChat } from '../chatSession'
import { GroupSettingController } from '../settings/GroupSettingController'
import { GroupAdminEditController } from './admin/GroupAdminEditController'
import { GroupInfoEditController } from './admin/GroupInfoEditController'
import { GroupManageController } from './admin/GroupManageController'
import { CreateGroupController } from './creation/CreateGroupController'
import { GroupMemberEditController } from './members/GroupMemberEditController'

const around = useBackend()
useTestPages('/group', '/members')

const groupId = 'g-breakfast'
const input = { parameters: { groupId } }

function signInToChat(user: string) {
  callSignOutListeners()
  globalSettings.chatAppId = '1'
  storeImUserId(user)
  storeImUserSig(`sig-${user}-0`)
  return autoLoginChat()
}
beforeEach(() => signInToChat('13800000000'))

const roleChanges = async () =>
  (await around.backend.requests('/chat/setMemberRole')).map(({ body }) => [body.account, body.isAdmin])

test('allows five administrators and sends only changed roles', async () => {
  const { controller: admins } = await openController(GroupAdminEditController, '/group', input)
  expect(admins.chosenAccounts).toEqual(['13900000000'])
  const member = (account: string) => admins.items!.find((member) => member.account === account)!
  for (const account of ['13800000000', 'n1', 'n2', 'n4', 'n5', 'n8']) admins.toggleAdmin(member(account))
  expect(toasts.at(-1)).toBe('最多只能设置5个管理员')
  expect(admins.chosenAccounts).toEqual(['13900000000', 'n1', 'n2', 'n4', 'n5'])

  for (const account of ['n2', 'n4', 'n5', '13900000000']) admins.toggleAdmin(member(account))
  await around.backend.answer({ path: '/chat/setMemberRole', body: { code: 10007, message: '' } })
  await admins.saveAdmins()
  expect([toasts.at(-1), admins.page.isOpen]).toEqual(['修改失败', true])
  await admins.saveAdmins()
  expect(await roleChanges()).toEqual([
    ['n1', true],
    ['n1', true],
    ['13900000000', false],
  ])
  expect(admins.page.isOpen).toBe(false)
})

test('keeps the chosen members after a failed removal, and returns them after a successful one', async () => {
  const { controller: members, closed } = await openController(GroupMemberEditController, '/members', input)
  await members.removeMembers()
  expect(toasts.at(-1)).toBe('请选择要移除的成员')
  members.items!.slice(0, 4).forEach((member) => members.toggleMember(member))
  expect(members.chosenAccounts).toEqual(['13900000000', 'n1', 'n2'])
  await around.backend.answer({ path: '/chat/removeMembers', body: { code: 10007, message: '' } })
  await members.removeMembers()
  expect([toasts.at(-1), members.page.isOpen]).toEqual(['操作失败', true])
  await members.removeMembers()
  expect(await closed).toEqual(['13900000000', 'n1', 'n2'])
})

test.each([
  ['13800000000', true, false],
  ['13900000000', false, true],
  ['n8', false, false],
])('reads the role of %s in the group', async (user, isOwner, isAdmin) => {
  await signInToChat(user)
  const { controller: group } = await openController(GroupSettingController, '/group', input)
  await expect.poll(() => group.members.length).toBe(6)
  expect([group.isOwner, group.isAdmin, group.memberCount]).toEqual([isOwner, isAdmin, 8])
})

test('keeps a setting that the chat service rejects, and doesn’t send it to the platform', async () => {
  const { controller: group } = await openController(GroupSettingController, '/group', input)
  await around.backend.answer({ path: '/chat/setReceiveOption', body: { code: 1, message: '' } })
  await group.toggleDoNotDisturb(true)
  expect([group.doNotDisturb, toasts.at(-1)]).toEqual([false, '修改失败'])
  const updates = () => around.backend.requests('/v1/openim/messageDoNotDisturb/updateOrSaveGroupChat')
  expect(await updates()).toEqual([])
  await group.toggleDoNotDisturb(true)
  await expect.poll(updates).toMatchObject([{ body: { isMuted: true, targetId: groupId } }])
})

test('explains that a rejected name may be too long, and keeps the page open', async () => {
  const { controller: group } = await openController(GroupInfoEditController, '/group', input)
  const rejection = { path: '/chat/setGroupInfo', body: { code: 10004, message: '' } }
  for (const [name, toast] of [
    ['澄川里早餐和夜宵小分队', '修改失败，群名称可能过长'],
    ['早餐', '修改失败'],
  ]) {
    await around.backend.answer(rejection)
    group.name = name
    await group.saveGroupInfo()
    expect([toasts.at(-1), group.page.isOpen]).toEqual([toast, true])
  }
})

test('reads from three sources whether a group is public', async () => {
  await around.backend.answer({
    path: '/chat/getGroupAttributes',
    body: { code: 200, data: { isPublic: '0' } },
  })
  const { controller: group } = await openController(GroupManageController, '/group', input)
  expect([group.joinOptionLabel, group.isPublic]).toEqual(['允许任何人加群', false])
  // Ordinary groups have no attributes.
  const info = { groupID: groupId, customInfo: {} }
  await around.backend.answer({ path: '/chat/getGroupAttributes', body: { code: 2641, message: '' } })
  await around.backend.answer({ path: '/chat/getGroupInfo', body: { code: 200, data: info } })
  await group.loadAndMarkCompleted()
  expect(group.isPublic).toBe(true)
  await group.togglePublic(true)
  expect(group.isPublic).toBe(true)
})

test('finds the created group after a lost response', async () => {
  const path = '/v1/openim/groupchat/create'
  const entries = { name: '阳台种菜', introduction: '交换种子' }
  const { controller: creation } = await openController(CreateGroupController, '/group', input)
  Object.assign(creation, entries)
  await around.backend.answer({ path, drop: 'answer' })
  await creation.createGroupChat()
  expect(toasts.at(-1)).toBe('群聊创建成功')
  expect(await around.backend.requests(path)).toHaveLength(1)
})
