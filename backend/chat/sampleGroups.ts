/*
 * Supplies the groups a world starts with, their members listed as owner, admins, others. Some ids
 * are used by name elsewhere: 'g-staff' in groupChats.ts, and 'g-parcels' in the sample
 * application in groups.ts, which fits its joinOption of 1.
 */
import type { Group, Member, Role } from './groups.ts'

/**
 * The order of the result matters, since members[0] is read as the owner. 'g-parcels' gets its
 * owner, then n8 as admin, then n7 and n13 as members.
 */
const members = (owner: string, admins: string[], others: string[]) => {
  // Takes the role first, so that map can apply the returned function to each account.
  const as =
    (role: Role) =>
    (account: string): Member => ({ account, role })
  return [as('Owner')(owner), ...admins.map(as('Admin')), ...others.map(as('Member'))]
}

const picture = (name: string) => `/api/picture/group-${name}`

/**
 * Being a function, it builds new arrays on each call, so joining or sorting in one world doesn't
 * show in another.
 */
export const sampleGroups = (): Group[] => [
  {
    groupId: 'g-breakfast',
    name: '澄川里早餐群',
    introduction: '谁家今天出摊、哪家豆浆最浓，来这里问一声。早上六点半开始热闹。',
    notification: '周三早市挪到南门，七点前收摊。请大家自带袋子。',
    faceUrl: picture('breakfast'),
    joinOption: 2,
    isPublic: true,
    members: members('13800000000', ['13900000000'], ['n1', 'n2', 'n4', 'n5', 'n8', 'n11']),
  },
  {
    groupId: 'g-parcels',
    name: '三号楼快递互助',
    introduction: '帮忙代收、代寄，只限三号楼的邻居。',
    notification: '',
    faceUrl: picture('parcels'),
    joinOption: 1,
    isPublic: true,
    members: members('13900000000', ['n8'], ['n7', 'n13']),
  },
  {
    groupId: 'g-nightrun',
    name: '夜跑打卡',
    introduction: '每晚八点，河边步道集合，五公里，慢慢跑。',
    notification: '雨天改为周末补跑。',
    faceUrl: picture('nightrun'),
    joinOption: 2,
    isPublic: false,
    members: members('n12', ['n6'], ['13800000000', 'n1', 'n3', 'n10', 'n14']),
  },
  {
    groupId: 'g-cycling',
    name: '周末骑行队',
    introduction: '周六早上出发，新手友好。',
    notification: '',
    faceUrl: picture('cycling'),
    joinOption: 2,
    isPublic: true,
    members: members('n6', [], ['n3', 'n10']),
  },
  {
    groupId: 'g-committee',
    name: '居委会通知',
    introduction: '只发通知，不聊天。',
    notification: '',
    faceUrl: picture('committee'),
    joinOption: 0,
    isPublic: true,
    members: members('n9', [], ['n8', 'n2']),
  },
  {
    groupId: 'g-course',
    name: '摄影入门课 学员群',
    introduction: '作业、外拍通知和答疑。',
    notification: '周日外拍带上三脚架。',
    faceUrl: picture('course'),
    joinOption: 0,
    isPublic: false,
    businessType: 1,
    members: members('n10', [], ['13800000000', '13900000000', 'n1', 'n5']),
  },
  {
    groupId: 'g-staff',
    name: '物业工程班',
    introduction: '报修、巡检当班沟通。',
    notification: '',
    faceUrl: picture('staff'),
    joinOption: 0,
    isPublic: false,
    members: members('13700000000', [], ['13800000000', 'n13']),
  },
]
