interface Community {
  id: string
  name: string
  notices: { id: string; title: string; createTime: string; content: string }[]
  /** What stands at the top of its home. */
  picks: object[]
  tasks: object[]
}

const rows = (count: number) =>
  Array.from(
    { length: count },
    (_, index) => `<p>${index + 1} 栋 ${1 + (index % 3)} 单元：3 月 ${index + 5} 日</p>`,
  )

const notices = [
  {
    id: '1',
    title: '关于小区供水管道检修的通知',
    createTime: '2026-12-28 10:00',
    content: `<p>尊敬的各位业主：</p>
      <p>为保障用水安全，物业将对小区<b>供水管道</b>进行检修，请提前做好储水准备。各楼栋停水日期如下：</p>
      ${rows(14).join('')}
      <p>如有疑问，请致电 <a href="tel:075588460000">0755-8846 0000</a>。</p>`,
  },
  {
    id: '2',
    title: '邻里中心二楼多功能厅元旦期间开放时间调整，请各位邻居留意并提前安排好自己的活动',
    createTime: '2026-12-26 16:30',
    content: '<p>1 月 1 日至 3 日开放时间为 10:00 至 17:00，4 日起恢复正常。</p>',
  },
  {
    id: '3',
    title: '周六上午中心广场有旧衣回收车',
    createTime: '2026-12-24 09:12',
    content: '<p>9:00 至 11:30，请洗净后打包送来。</p>',
  },
]

const pageOf = (path: string) => `vorneluser://page${path}`

const picks = [
  {
    id: '1',
    title: '给零基础邻居的手机摄影课：从构图、光线到修图，一学期拍出自己的澄川里影集（含两次外拍）',
    coverImg: '/api/picture/1029x450-pick1',
    consultQuantity: 128,
    timeline: '每周六 14:00-16:30',
    type: 1,
    jumpUrl: pageOf('/schoolDetail?id=4'),
  },
  {
    id: '2',
    title: '太极二十四式',
    coverImg: '/api/picture/1029x450-pick2',
    consultQuantity: 46,
    timeline: '每周二、四 07:00-08:00',
    type: 8,
    jumpUrl: pageOf('/schoolDetail?id=2'),
  },
  {
    id: '3',
    title: '旧物交换市集',
    coverImg: '/api/picture/1029x450-pick3',
    timeline: '本周日 10:00-15:00',
    type: 1,
    jumpUrl: pageOf('/courseDetail?id=3'),
  },
]

const step = (id: string, name: string, linkName: string, path: string, reward: object) => ({
  id,
  name,
  linkName,
  appUrl: path && pageOf(path),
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

/** The second one has little to show yet, the third hardly anything. */
export const communities: Community[] = [
  { id: '1', name: '澄川里社区', notices, picks, tasks },
  {
    id: '2',
    name: '东城花园',
    notices: notices.slice(2),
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
