import { addressOf } from '../app/webPages.ts'

interface Community {
  id: string
  name: string
  /** The ids of its notices. */
  notices: string[]
  /** The courses and activities at the top of its home, by their ids. */
  picks: { course?: string; activity?: string }[]
  tasks: object[]
}

const step = (id: string, name: string, linkName: string, path: string, reward: object) => ({
  id,
  name,
  linkName,
  appUrl: path && addressOf(path),
  ...reward,
})

const tasks = [
  {
    id: '1',
    name: '认识邻居',
    taskOptionList: [
      step('1', '发布一条动态', '去发布', '/postsPublish', { rule: 1, value: 5 }),
      step('2', '参加一次社区活动，并在活动结束后的一周内写下你的感受', '去参加', '/course', {
        rule: 1,
        value: 20,
      }),
      step('3', '加入一个工会', '去看看', '/unionsList', { rule: 0, value: 2 }),
    ],
  },
  {
    id: '2',
    name: '热心公益',
    taskOptionList: [
      step('4', '完成志愿者登记', '去登记', '/volunteerResumeEdit', { rule: 1, value: 10 }),
      step('5', '每月志愿服务满四小时（自动计入）', '自动', '', { rule: 1, value: 30 }),
    ],
  },
]

const picks = [{ course: '4' }, { course: '2' }, { activity: '3' }]

/** The second one has little to show yet, the third hardly anything. */
export const communities: Community[] = [
  { id: '1', name: '澄川里社区', notices: ['1', '2', '3'], picks, tasks },
  {
    id: '2',
    name: '东城花园',
    notices: ['3'],
    picks: [],
    tasks: tasks.slice(1),
  },
  {
    id: '3',
    name: '滨江壹号公馆（二期）社区服务中心',
    notices: [],
    picks: [],
    tasks: [],
  },
]
