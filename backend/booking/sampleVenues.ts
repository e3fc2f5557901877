/*
 * Builds the sample venues and the record that describes one to the client. Ids come from the
 * position in `samples`, and other code counts on them: hours.ts takes venues[2] and sampleHoursOf
 * names '3', both meaning the meeting room. Adding an entry before it would move those bookings to
 * another venue.
 */
import { dayText, daysFromNow } from '../days.ts'
import { inWorld } from '../world.ts'

export interface Venue {
  id: string
  name: string
  /** The platform's number for its purpose. */
  scene: number
  maxPeople: number
  /** Per hour, in yuan. 0: to be agreed. */
  price: number
  tags: string[]
  pictures: number
  desc: string
}

const facilities = ['无线网络', '投影仪', '空调', '白板', '饮水机', '无障碍通道']

const rules =
  '请提前十分钟到场，由管理员开门。\n使用后请把桌椅复位、带走垃圾。场内禁止吸烟和明火。\n开始前二十四小时可免费取消，之后不退款。'

const samples: (Partial<Venue> & Pick<Venue, 'name' | 'scene' | 'maxPeople' | 'price'>)[] = [
  { name: '羽毛球场（三号场）', scene: 1, maxPeople: 8, price: 35, tags: ['木地板', '可租球拍'] },
  { name: '河畔草坪', scene: 6, maxPeople: 400, price: 0, tags: ['户外', '可搭帐篷'], pictures: 0 },
  {
    name: '滨江共享会议室（可容纳三十人，带投影与茶歇区）',
    scene: 3,
    maxPeople: 30,
    price: 19.9,
    tags: ['室内', '免费停车', '江景', '含茶水', '可加时'],
    pictures: 3,
  },
  { name: '邻里厨房', scene: 1, maxPeople: 12, price: 68, tags: ['含厨具'] },
  { name: '小剧场', scene: 4, maxPeople: 120, price: 260, tags: ['灯光音响', '化妆间'] },
  { name: '白墙摄影棚', scene: 5, maxPeople: 10, price: 99.5, tags: ['含柔光灯'] },
  { name: '多功能厅', scene: 2, maxPeople: 200, price: 300, tags: [] },
  { name: '屋顶花园', scene: 1, maxPeople: 40, price: 88, tags: ['户外', '夜景'] },
  { name: '读书角', scene: 4, maxPeople: 16, price: 12, desc: '' },
  { name: '木工坊', scene: 3, maxPeople: 10, price: 45, tags: ['含工具', '需穿包脚鞋'] },
  { name: '舞蹈教室', scene: 1, maxPeople: 25, price: 50, tags: ['整面镜墙'] },
  { name: '中心广场', scene: 6, maxPeople: 800, price: 500, tags: ['户外', '可接电'] },
]

/**
 * The sample is spread last, so its own values win over the defaults, even empty ones: `desc: ''`
 * and `pictures: 0` stay as they are.
 */
export const venues = samples.map((sample, index): Venue => ({
  id: String(index + 1),
  tags: [],
  pictures: 1,
  desc: rules,
  ...sample,
}))

/** Hours of the sample orders, far enough ahead to be refunded. */
export const sampleHoursOf = inWorld(() => ({
  venueId: '3',
  day: dayText(daysFromNow(4)),
  starts: [10, 11, 14, 15, 18],
}))

/**
 * Numbers start at 1. infoOf asks for the first picture even when `pictures` is 0; just the list
 * of pictures is empty then.
 */
const pictureOf = ({ id }: Venue, index = 1) => `/api/picture/1125x750-venue${id}-${index}`

/**
 * A price of 0 sets isFace to 1. The remainder of maxPeople divided by 7 decides how many
 * facilities are listed, from 0 to 6: 30 people give the first two.
 */
export const infoOf = (venue: Venue) => ({
  id: venue.id,
  zoneId: venue.id,
  name: venue.name,
  scene: venue.scene,
  maxPeople: venue.maxPeople,
  price: venue.price,
  isFace: venue.price ? 0 : 1,
  tagList: venue.tags,
  desc: venue.desc,
  img: pictureOf(venue),
  historyImgsList: Array.from({ length: venue.pictures }, (_, index) => pictureOf(venue, index + 1)),
  businessStartTime: '09:00',
  businessEndTime: '22:00',
  zoneCanBookDesc: '09:00-22:00 可订',
  facilitiesArr2Web: facilities
    .slice(0, venue.maxPeople % 7)
    .map((name) => ({ name, icon: `/api/picture/100x100-${name}` })),
})
