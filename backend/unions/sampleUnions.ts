/*
 * Defines the shape of unions and builds the sample ones. Short samples list people, rights and
 * album sizes, and one function expands them into full unions with ids, roles, points and pictures
 * derived from positions. The result is tied to a world, and other modules read and change the
 * unions through that accessor.
 */
import { neighbours } from '../account/people.ts'
import { inWorld } from '../world.ts'

/**
 * The digits rise with the power of the role, and the member list of managers sorts by them as
 * numbers.
 */
export const Auth = { member: '0', administrator: '1', organiser: '2' }
export const Status = { applied: 0, member: 1 }

export interface Member {
  /**
   * Union id and user id joined by a dash, so one person has a different id in each union.
   */
  id: string
  userId: string
  unionsAuth: string
  /**
   * Applicants are stored among the members, so code that counts or ranks members must filter by
   * this.
   */
  status: number
  joinedDate: string
  /** Points donated to the union. */
  userPoint: number
}

export interface Right {
  id: string
  name: string
  description: string
}

interface Memory {
  id: string
  img: string
  video?: string
}

export interface Album {
  id: string
  createTime: string
  memories: Memory[]
}

export interface Union {
  id: string
  communityId: string
  name: string
  description: string
  icon: string
  licenseImg: string
  createTime: string
  rights: Right[]
  members: Member[]
  /** Newest first. */
  albums: Album[]
}

interface Sample {
  name: string
  description?: string
  /** Organiser first. */
  people: string[]
  administrators?: string[]
  applicants?: string[]
  rights?: [name: string, description: string][]
  /** Number of memories in each album. */
  albums?: number[]
}

const ids = neighbours.map(({ userId }) => userId)

/**
 * The position in this list gives the union its id, starting at "1", so inserting a sample shifts
 * the ids after it. The mapped names ask for groups of varying size: index 0 takes 3 people, index
 * 1 takes 3 + 5 = 8, index 2 takes 3 + 3 = 6.
 */
const samples: Sample[] = [
  {
    name: '澄川里羽毛球工会',
    description:
      '每周三、周六晚上在邻里中心三号场打球，水平不限，新手有人带。球和饮用水由工会准备，打完一起去吃面。\n\n每个季度办一次内部赛，和东城花园的球友打一场友谊赛。',
    people: ['13900000000', '13700000000', ...ids.slice(0, 10)],
    administrators: ['13700000000'],
    applicants: ids.slice(11),
    rights: [
      ['免费场地', '每周三、周六 19:00 至 21:00，三号场为工会成员保留。请提前一天在群里报名，满八人开场。'],
      ['教练带练', '每月第一个周六有教练带练一小时，前半小时练步法，后半小时分组对打。'],
      ['球具折扣', '在街角体育用品店出示会员页面，球拍与球鞋九折，穿线免手工费。'],
    ],
    albums: [5, 2, 9],
  },
  {
    name: '河岸晨跑团',
    description: '早上六点半，码头集合，配速六分半。',
    people: [ids[11], '13800000000', '13900000000', ...ids.slice(2, 8)],
    rights: [['热豆浆', '跑完在陈记面馆领一杯热豆浆，自带杯子多送半根油条。']],
    albums: [3],
  },
  {
    name: '旧书新读读书会（每月最后一个周日下午，邻里中心二楼阅览室）',
    description: '这个月读《城南旧事》。没读完也可以来听。',
    people: [ids[0], ids[3], ids[5], '13700000000'],
  },
  ...['阳台种菜互助会', '木工房', '澄川里摄影社', '周末徒步', '围棋角', '合唱团', '手冲咖啡小组'].map(
    (name, index) => ({ name, people: ids.slice(index, index + 3 + ((index * 5) % 7)) }),
  ),
  { name: '宠物邻居', people: [ids[4]] },
  { name: '亲子手工坊', people: ids.slice(3, 12), albums: [1] },
]

function unionOf(sample: Sample, index: number): Union {
  const {
    name,
    description = '',
    people,
    administrators = [],
    applicants = [],
    rights = [],
    albums = [],
  } = sample
  const id = String(index + 1)
  // The first person is the organiser, even if also listed as an administrator.
  const authOf = (userId: string) => {
    if (userId === people[0]) return Auth.organiser
    return administrators.includes(userId) ? Auth.administrator : Auth.member
  }
  // Points fall by 35 with each place and stop at zero: 260 for the first, 15 for the eighth, 0
  // from the ninth on. Join months run from 1 to 9 and start again. Album dates come from a list
  // of three months, 2026-12-05, 2026-09-06 and 2026-06-07, which keeps them newest first and
  // limits a sample to three albums.
  return {
    id,
    communityId: '1',
    name,
    description,
    icon: `/api/picture/600x760-union${id}`,
    licenseImg: `/api/picture/800x600-licence${id}`,
    createTime: '2026-03-05 10:00:00',
    rights: rights.map(([name, description], right) => ({ id: `${id}-${right + 1}`, name, description })),
    members: [...people, ...applicants].map((userId, place) => ({
      id: `${id}-${userId}`,
      userId,
      unionsAuth: authOf(userId),
      status: applicants.includes(userId) ? Status.applied : Status.member,
      joinedDate: `2026-0${(place % 9) + 1}-12`,
      userPoint: Math.max(0, 260 - 35 * place),
    })),
    albums: albums.map((count, album) => ({
      id: `${id}-${album + 1}`,
      createTime: `2026-${['12', '09', '06'][album]}-0${5 + album} 15:30:00`,
      memories: Array.from({ length: count }, (_, memory) => {
        const name = `${id}-${album + 1}-${memory + 1}`
        // The second memory of an album is a video, the others have "" instead.
        return {
          id: name,
          img: `/api/picture/600x600-memory${name}`,
          video: memory === 1 ? '/api/video/landscape' : '',
        }
      }),
    })),
  }
}

export const unionsOf = inWorld(() => samples.map(unionOf))
