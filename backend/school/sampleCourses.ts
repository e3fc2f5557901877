/*
 * Provides the sample courses, with dates that move along with the current day. An entry in
 * `samples` gives only what sets a course apart; `courseOf` adds defaults, an id from its position
 * and one lesson per topic, a week apart. `coursesOf` does this for a world, and `coursesIn`
 * narrows the result to one community. The live lessons look for the courses 4 and 5 by id, so a
 * new sample belongs at the end of the list.
 */
import { daysFromNow, weekdayOf } from '../days.ts'
import { inWorld, type World } from '../world.ts'

export interface Lesson {
  id: string
  title: string
  start: Date
  end: Date
}

export interface Course {
  id: string
  title: string
  content: string
  notice: string
  /** 1: art, 2: sports, 3: everyday life. */
  category: string
  communityId: string
  /** In the platform's notation. "0.0" is free. */
  price: string
  /** Such as "每周日 09:30-11:00". */
  time: string
  places: number
  left: number
  /** A user id. */
  teacher: string
  /** All sample users have enrolled in it. */
  isCommon: boolean
  /** Users who open their courses as a teacher can teach it. */
  isTaughtByAll: boolean
  pictures: string[]
  lessons: Lesson[]
  groupId?: string
}

interface Sample extends Partial<Course> {
  title: string
  category: string
  /**
   * Two clock times of the form HH:MM, joined by a hyphen. `hourOf` cuts at fixed positions, so
   * 9:30 without the zero would be misread.
   */
  hours: string
  /** Days until the next lesson. The others are weeks apart. */
  next: number
  /**
   * How many lessons come before the next one; 0 if left out.
   */
  done?: number
  topics: string[]
}

const samples: Sample[] = [
  {
    title: '水彩入门',
    category: '1',
    hours: '09:30-11:00',
    next: 3,
    price: '199.00',
    topics: ['认识颜料与纸', '平涂与渐变', '天空和云', '窗台上的水果'],
    content:
      '<p>从一张纸、三种颜色开始。四个上午，画完窗台上的水果，也画完家门口的那条河。</p><p>画材由学校准备，作品可以带回家。</p>',
    pictures: ['/api/picture/1029x686-watercolour1', '/api/picture/1029x772-watercolour2'],
  },
  {
    title: '太极二十四式',
    category: '2',
    hours: '07:00-08:00',
    next: 1,
    price: '60.00',
    done: 2,
    places: 16,
    left: 0,
    topics: ['起势与站桩', '野马分鬃', '白鹤亮翅', '搂膝拗步', '手挥琵琶', '倒卷肱', '揽雀尾', '全套连贯'],
  },
  {
    title: '绿植养护小课堂',
    category: '3',
    hours: '14:00-16:00',
    next: 2,
    price: '0.0',
    notice: '',
    topics: ['浇水的学问', '换盆与扦插'],
  },
  {
    title: '给零基础邻居的手机摄影课：从构图、光线到修图，一学期拍出自己的澄川里影集（含两次外拍）',
    category: '1',
    hours: '19:00-20:30',
    next: 0,
    price: '360.00',
    done: 4,
    isCommon: true,
    isTaughtByAll: true,
    groupId: 'g-course',
    topics: [
      ...['认识你的镜头', '三分法与留白', '找光', '逆光也很美', '拍好一碗面'],
      '第一次外拍：清晨的菜市场、豆浆店和河边步道上跑步的人',
      ...['黑白', '人像', '夜景', '修图', '第二次外拍', '做一本影集'],
    ],
  },
  {
    title: '古筝小组课',
    category: '1',
    hours: '18:30-19:30',
    next: 2,
    price: '420.00',
    done: 3,
    isCommon: true,
    topics: ['坐姿与义甲', '托、抹、勾', '小曲《茉莉花》', '摇指', '合奏'],
  },
  {
    title: '家庭烘焙',
    category: '3',
    hours: '15:00-17:00',
    next: 4,
    price: '158.00',
    done: 2,
    isCommon: true,
    topics: ['戚风蛋糕', '司康', '欧包', '节日饼干'],
  },
  {
    title: '行书入门',
    category: '1',
    communityId: '2',
    hours: '19:00-20:30',
    next: 5,
    price: '80.00',
    isCommon: true,
    topics: ['执笔与运笔', '永字八法', '写一副春联'],
  },
  {
    title: '儿童编程启蒙',
    category: '3',
    hours: '10:00-11:00',
    next: 2,
    price: '299.00',
    done: 4,
    isCommon: true,
    isTaughtByAll: true,
    topics: ['会动的小猫', '循环', '如果……就……', '做一个小游戏'],
  },
]

const introduction =
  '<p>小班教学，老师会照顾到每一位邻居。零基础也能跟上，中途缺课可以在群里补看要点。</p><p>上课地点在邻里中心二楼，电梯出门右转。</p>'
const notice =
  '请提前十分钟到教室签到。\n开课前三天可以申请返还费用；开课后不再退费。\n报名人数不足时不开班，费用原路退回。'

/**
 * Gives fractions of an hour: 09:30 becomes 9 + 30 / 60 = 9.5.
 */
const hourOf = (clock: string) => Number(clock.slice(0, 2)) + Number(clock.slice(3)) / 60

/**
 * Whatever the sample sets replaces the default, even an empty `notice`. `time` and `lessons`
 * follow the spread, so they are always computed. The teacher depends on the position too: the
 * first, fourth and seventh course share one, and the second gets n7.
 */
function courseOf({ hours, next, done = 0, topics, ...sample }: Sample, index: number): Course {
  const id = String(index + 1)
  const [from, to] = hours.split('-').map(hourOf)
  return {
    id,
    content: introduction,
    notice,
    communityId: '1',
    price: '0.0',
    places: 20,
    left: 7,
    teacher: index % 3 ? `n${index + 6}` : '13900000000',
    isCommon: false,
    isTaughtByAll: false,
    pictures: [],
    ...sample,
    time: `每周${weekdayOf(daysFromNow(next))} ${hours}`,
    lessons: topics.map((title, lesson) => {
      // With `next: 1` and `done: 2`, the first lesson falls on day -13, the second on -6, the
      // third on 1 and the fourth on 8.
      const day = next + (lesson - done) * 7
      // The third lesson of course 2 gets the id 203, the tenth of course 4 gets 4010.
      return { id: `${id}0${lesson + 1}`, title, start: daysFromNow(day, from), end: daysFromNow(day, to) }
    }),
  }
}

/**
 * Built in the callback rather than at import, so that the dates count from the moment it runs.
 */
export const coursesOf = inWorld(() => samples.map(courseOf))
/** An empty `communityId` stands for all. */
export const coursesIn = (world: World, communityId: string) =>
  coursesOf(world).filter((course) => !communityId || course.communityId === communityId)
