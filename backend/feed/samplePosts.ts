import { neighbours, userWith } from '../account/people.ts'
import { inWorld } from '../world.ts'
import { sampleComments } from './sampleComments.ts'

interface Sample {
  title?: string
  content?: string
  pictures?: number
  video?: true
  place?: string
  activity?: string
  course?: string
  topics?: string[]
  recommended?: true
}

const samples: Sample[] = [
  {
    title: '河边的樱花开了，今天下班路过拍了几张',
    content: '傍晚六点的光最好，从南门的小桥一直走到码头，整条路都是粉色的。周末应该是满开，记得早点来。',
    pictures: 6,
    place: '澄川河步道',
    topics: ['春天来了', '澄川里随手拍'],
    recommended: true,
  },
  { title: '雨后的彩虹', pictures: 1, place: '天台花园' },
  {
    title: '周六羽毛球，还差两个人',
    content: '下午两点到四点，三号场，水平不限，打完一起去吃面。',
    pictures: 2,
    activity: '周六羽毛球双打',
    topics: ['一起运动'],
  },
  {
    content:
      '有没有人和我一样，搬来第三年才发现小区后面有一条可以一直走到江边的小路？路上有一家只在早上开门的豆浆店，老板说他在这里卖了二十六年。',
    topics: ['邻里日常'],
  },
  { title: '五分钟学会做葱油拌面', video: true, place: '陈记面馆', recommended: true },
  {
    title: '阳台番茄第一次收成！',
    content:
      '从育苗到结果一共八十三天，品种是千禧，甜得像水果。想要种子的邻居留言，我晚上放在一楼的共享架上。',
    pictures: 9,
    topics: ['阳台菜园'],
  },
  {
    title: '寻猫启事：橘色，左耳有一个小缺口',
    content: '找到了！！谢谢大家！',
    pictures: 3,
    place: '二号楼',
  },
  { title: '水彩入门课，上午开课，零基础也能来', pictures: 4, course: '水彩入门', place: '澄川书房' },
  { title: '今晚的晚霞', video: true, place: '天台花园' },
  {
    title: '关于本周四上午九点至十二点三号楼至七号楼因管道检修临时停水的通知',
    content: '请各位居民提前储水，给您带来不便敬请谅解。',
    pictures: 1,
  },
  {
    title: 'A cup of coffee & a good book',
    pictures: 2,
    place: 'Riverside Coffee Roasters (Chengchuan Road)',
  },
  { content: '今天也要开心呀', pictures: 1 },
  {
    title: '旧书换绿植',
    content: '周末中心广场有交换市集，带上你不看的书来换一盆绿萝。',
    pictures: 5,
    activity: '旧物交换市集',
    course: '绿植养护小课堂',
    topics: ['低碳生活', '邻里日常'],
    recommended: true,
  },
  {
    title: '清晨五公里',
    content: '配速六分半，心情满分。',
    pictures: 1,
    place: '滨江跑道',
    topics: ['一起运动'],
  },
  { title: '孩子们的第一场足球赛', video: true, activity: '少年足球友谊赛' },
  { title: '自己做了一张小板凳', pictures: 7, place: '木工房' },
  { title: '谁家的小狗这么可爱', pictures: 2 },
  { title: '社区食堂新菜单，藕夹必点', pictures: 3, place: '社区食堂' },
  {
    title: '一个人的露营',
    content: [
      '带了一本小说和一壶茶，看了一下午的云。',
      '#周末去哪儿 湿地公园的露营区在北门，进去以后沿木栈道走十分钟，右手边有一片草地，上午树荫正好。帐篷可以自带，也可以在服务站租，押金二百，五点前要还。',
      '卫生间在栈道尽头，饮水点今年新装了两个，手机信号一般，适合真的想休息的人。带孩子的话记得驱蚊水，水边有浅滩，不深，但石头很滑，最好穿防滑的鞋。',
      '傍晚收帐篷的时候来了一只白鹭，离我不到三米，我们互相看了很久。垃圾请自己带走，园区里没有垃圾桶，出口有人登记，很好的规定。下次想约几位邻居一起，谁来带炉子？',
    ].join('\n'),
    pictures: 8,
    place: '湿地公园',
    topics: ['周末去哪儿'],
  },
  { title: '猫咪第一次见到雪', video: true },
  { title: '下午茶', pictures: 1, place: '晚风咖啡' },
  { title: '太极班招新，零基础可以来', pictures: 2, course: '太极二十四式', place: '中心广场' },
  { title: '夜骑滨江，全程二十二公里', content: '路线图在最后一张。', pictures: 4, topics: ['一起运动'] },
  { title: '把旧毛衣改成了小挎包', video: true, topics: ['低碳生活'] },
]

const shapes = ['900x1200', '1080x1080', '1200x900', '1080x1440', '1600x900', '1200x1100', '720x1600']

const pictureOf = (post: number, picture: number) =>
  `picture/${shapes[(post * 3 + picture * 2) % shapes.length]}-post${post}-${picture}`

const authorOf = (post: number) =>
  post % 19 === 3
    ? userWith(post % 2 ? '13800000000' : '13900000000')
    : neighbours[(post * 5) % neighbours.length]

function samplePost(number: number) {
  const { pictures = 0, video = false, ...texts } = samples[number % samples.length]
  const pictureCount = video ? 1 : pictures
  return {
    ...texts,
    id: String(10_000 + number),
    author: authorOf(number),
    isVideo: video,
    pictures: Array.from({ length: pictureCount }, (_, index) => pictureOf(number, index + 1)),
    time: new Date(Date.now() - (postCount - number) * 47 * 60_000),
    likes: (number * 37) % 230,
    comments: sampleComments(number),
    views: (number * 1313) % 23_000,
    likedBy: new Set<string>(),
  }
}

const postCount = samples.length * 4

/** `written` holds the fields of a published post, which replace the computed ones. */
export type Post = ReturnType<typeof samplePost> & { written?: object }

/** Newest first. */
export const postsOf = inWorld((): Post[] =>
  Array.from({ length: postCount }, (_, index) => samplePost(postCount - index)),
)

/** The app reads the size of a picture from its address. */
export function addressOf(picture: string) {
  if (/^https?:/.test(picture)) return picture
  const [, width, height] = /(\d+)x(\d+)/.exec(picture) ?? []
  return `/api/${picture}?w=${width}&h=${height}`
}
