import { getStoredUserId } from '@/data/storedKeys'
import type { SheetOption } from '@/framework/overlays/showOptionSheet'
import { UnionsAuth, type UnionUser } from '../../unionRecords'
import { addUnionAdmin, cancelUnionAdmin, removeUnionMember } from './memberRequests'

interface MemberOption extends SheetOption {
  act: typeof removeUnionMember
  success: string
}

const appoint: MemberOption = { label: '设为管理员', act: addUnionAdmin, success: '设置成功' }
const dismiss: MemberOption = { label: '取消管理员', act: cancelUnionAdmin, success: '取消成功' }
const remove: MemberOption = {
  label: '请出工会',
  style: 'text-16 text-accent',
  act: removeUnionMember,
  success: '操作成功',
}

export function memberOptions(ownAuth: string | null | undefined, { userId, unionsAuth }: UnionUser) {
  const { member, administrator, organiser } = UnionsAuth
  const auth = unionsAuth ?? member
  if (userId === getStoredUserId()) return []
  if (ownAuth === administrator) return auth === administrator || auth === organiser ? [] : [remove]
  if (ownAuth !== organiser) return []
  if (auth === member) return [appoint, remove]
  return auth === administrator ? [dismiss, remove] : [remove]
}
