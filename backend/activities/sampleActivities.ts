/*
 * Defines the shape of activities and builds those that a new world starts with. Short samples
 * give the content, day and prices; activityOf expands each into an activity with pictures, a
 * place and dated sessions with their own tickets. The samples are used once directly, once for
 * the union, and again in part for each neighbour, at later dates. Days are relative to today, so
 * there are past and upcoming activities whenever a world is created.
 */
import { neighbours } from '../account/people.ts'
import { daysFromNow, daysUntil } from '../days.ts'
import { inWorld } from '../world.ts'

/**
 * The numbers go to the app as businessType and come back in searches.
 */
export const Kind = { ordinary: 1, publicWelfare: 2, community: 3, communityDay: 4 }

export interface Ticket {
  id: string
  name: string
  /** Per person: yuan, or service hours for voluntary work. */
  price: number
  /**
   * Capacity of this ticket in one session. Places taken are places minus left, so 30 and 9 mean
   * 21.
   */
  places: number
  left: number
}

export interface Session {
  sessionId: string
  sessionName: string
  start: Date
  end: Date
  tickets: Ticket[]
}

export interface Activity {
  id: string
  name: string
  content: string
  pictures: string[]
  kind: number
  /** Missing if it is open to all. */
  communityId?: string
  /**
   * Who may manage this union may also run the activity, besides the organiser.
   */
  unionsId?: string
  /** A user id. */
  organiser: string
  place: Record<string, string>
  zoneId?: string
  /**
   * In order of time and not empty: responses take the first start and the last end as the span.
   */
  sessions: Session[]
  /** Number of people that one user can sign up, or -1 for any number. */
  limit: number
  phone: string
  createTime?: string
  isCalledOff?: boolean
}

/**
 * Omitted fields get their defaults in activityOf: ordinary kind, two hours, no tickets and no
 * limit on people.
 */
interface Sample {
  name: string
  kind?: number
  communityId?: string
  unionsId?: string
  content?: string
  price?: number
  /** Days from today, or a day of the week. */
  day: number | string
  hour: number
  /**
   * Length of one session, not of the whole activity.
   */
  hours?: number
  tiers?: [name: string, price: number, places: number, left: number][]
  /**
   * One session is made for each name, each starting when the one before ends. Without names there
   * is a single session called 全天.
   */
  sessionNames?: string[]
  limit?: number
}

/**
 * The position of a sample determines its id, organiser, place and phone, so inserting one before
 * others changes theirs.
 */
const samples: Sample[] = [
  {
    name: '周末亲子陶艺体验',
    content:
      '和孩子一起捏一只属于自己的杯子。\n\n#亲子时光 #手作\n\n围裙和工具都备好了，烧制约两周，完成后在邻里中心一楼领取。',
    day: '六',
    hour: 9,
    sessionNames: ['上午场', '下午场'],
    tiers: [['一大一小', 38, 30, 9]],
  },
  {
    name: '周六羽毛球双打',
    content: '三号场，水平不限，球由发起人准备。\n打完一起去吃面。\n\n#一起运动',
    day: '六',
    hour: 14,
    sessionNames: ['14:00 场', '16:00 场'],
    tiers: [
      ['畅打票（含球与饮用水）', 19.9, 16, 5],
      ['早鸟票', 9.9, 6, 0],
      ['学员票（教练带练三十分钟，请自备球拍与运动鞋）', 59, 4, 3],
    ],
  },
  {
    name: '旧物交换市集',
    content: '带上你不看的书、不穿的衣服，来换一盆绿萝。\n#低碳生活',
    day: '日',
    hour: 10,
    hours: 5,
    tiers: [['入场', 0, 200, 143]],
    limit: 5,
  },
  {
    name: '河岸清洁志愿行动',
    kind: Kind.publicWelfare,
    content: '沿步道捡拾垃圾，手套和夹子现场领取。请穿防滑的鞋。',
    day: 5,
    hour: 8,
    tiers: [['志愿者', 2.5, 40, 18]],
    limit: 1,
  },
  { name: '露天电影《城南旧事》', day: 1, hour: 19, tiers: [['坐垫位', 0, 60, 0]] },
  { name: '少年足球友谊赛', day: -6, hour: 15, tiers: [['观众', 0, 80, 21]] },
  {
    name: '给独居老人送一顿热饭，也陪他们说说话：澄川里邻里互助计划第十二期招募',
    kind: Kind.publicWelfare,
    day: 9,
    hour: 10,
    tiers: [['送餐与陪伴（需参加前一晚七点在邻里中心二楼的说明会）', 3, 12, 12]],
  },
  {
    name: '夜跑五公里',
    content: '配速六分半，跑完一起喝豆浆。',
    day: 0,
    hour: 22,
    hours: 1,
    tiers: [['跑者', 0, 30, 22]],
  },
  {
    name: '社区包饺子',
    kind: Kind.community,
    communityId: '1',
    content: '面和馅都备好了，带上围裙和胃口。',
    day: 2,
    hour: 10,
    tiers: [['每户一票', 0, 40, 12]],
  },
  {
    name: '东城花园业主恳谈会',
    kind: Kind.community,
    communityId: '2',
    day: 6,
    hour: 19,
    tiers: [['每户一票', 0, 80, 64]],
  },
  {
    name: '社区日：百家宴',
    kind: Kind.communityDay,
    communityId: '1',
    content: '每家带一道拿手菜，中心广场摆长桌。',
    day: 7,
    hour: 17,
    hours: 4,
    tiers: [['一人一位', 0, 300, 126]],
  },
]

/**
 * Spread into each union sample, which makes them community activities of the same union.
 */
const ofUnion = { kind: Kind.community, communityId: '1', unionsId: '1' }
const unionSamples: Sample[] = [
  {
    ...ofUnion,
    name: '新年第一拍：澄川里羽毛球工会与东城花园球友会双打友谊赛（观众免费入场）',
    content: '四男四女，两胜一负者进决赛。赛后一起去陈记面馆。',
    day: 3,
    hour: 19,
    tiers: [['球员', 20, 16, 4]],
  },
  { ...ofUnion, name: '周三练球', day: '三', hour: 19, tiers: [['场地与球', 0, 12, 5]] },
  { ...ofUnion, name: '步法入门', day: -8, hour: 19, tiers: [['学员', 0, 8, 0]] },
]

export const centre = {
  lon: '113.3245',
  lat: '23.1064',
  name: '澄川里邻里中心',
  address: '滨江路1号',
  detailAddress: '3栋二楼多功能厅',
  tags: '室内,免费停车',
}
/**
 * Keeps the coordinates of the centre. The empty detailAddress replaces the room there, which
 * doesn't apply outdoors.
 */
const square = { ...centre, name: '中心广场', address: '澄川路 846 号', detailAddress: '', tags: '' }

/**
 * The id becomes the prefix of the session and ticket ids. With later, the same sample yields an
 * activity at another date, so neighbours don't repeat it on the same day.
 */
function activityOf(sample: Sample, id: string, organiser: string, later = 0): Activity {
  const {
    name,
    content = '',
    kind = Kind.ordinary,
    communityId,
    unionsId,
    hour,
    hours = 2,
    tiers = [],
    limit = -1,
  } = sample
  // A number moves by one day per step and a weekday by one week, so it stays the same weekday.
  // With later 2, day 5 becomes 7, and 六 falls two weeks after the next one found.
  const day = typeof sample.day === 'number' ? sample.day + later : daysUntil(sample.day) + 7 * later
  // Gives -1 for union samples, which aren't in this list. As -1 leaves a remainder other than 0
  // in both divisions below, they take place in the square and have no phone. The first sample, at
  // 0, gets the centre and the phone.
  const number = samples.indexOf(sample)
  // For id "1", hour 9 and two sessions of two hours, "1-1" runs from 9 to 11 and "1-2" from 11 to
  // 13. Each session gets new ticket objects, "1-1-1" and "1-2-1", so their remaining places are
  // counted separately.
  return {
    id,
    name,
    content,
    kind,
    communityId,
    unionsId,
    organiser,
    limit,
    pictures: [1, 2, 3].map((picture) => `/api/picture/1125x750-activity${id}-${picture}`),
    place: number % 2 ? square : centre,
    phone: number % 3 ? '' : '020-88880000',
    sessions: (sample.sessionNames ?? ['全天']).map((sessionName, index) => ({
      sessionId: `${id}-${index + 1}`,
      sessionName,
      start: daysFromNow(day, hour + index * hours),
      end: daysFromNow(day, hour + (index + 1) * hours),
      tickets: tiers.map(([name, price, places, left], tier) => ({
        id: `${id}-${index + 1}-${tier + 1}`,
        name,
        price,
        places,
        left,
      })),
    })),
  }
}

/** May organise activities, because their identity is verified. */
const organiser = '13900000000'

/** Newest first. */
export const activitiesOf = inWorld((): Activity[] => [
  ...samples.map((sample, index) =>
    activityOf(sample, String(index + 1), index % 3 ? neighbours[index].userId : organiser),
  ),
  ...unionSamples.map((sample, index) => activityOf(sample, `u${index + 1}`, organiser)),
  ...neighbours.flatMap(({ userId }, person) =>
    samples
      .slice(person % 3, (person % 3) + 4)
      .map((sample, index) => activityOf(sample, `${userId}-${index + 1}`, userId, person + 1)),
  ),
])
