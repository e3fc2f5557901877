/*
 * Builds the chats that a world starts with, as pairs of a key and its messages, oldest first.
 * Timestamps are counted back from the moment of the call, so the chats keep the same ages
 * whenever they are built. Short chats are scripted line by line, while one group gets 10,000
 * generated messages three hours apart. Keys must have the form that talks.ts looks up: a bare
 * group id, or two user ids in sorted order with a space between them.
 */
import type { Message } from './talks.ts'

const minute = 60
const day = 24 * 60 * minute

/** `ended` is the age of the last message in seconds. */
function talk(name: string, ended: number, said: [sender: string, content: string | object][]): Message[] {
  const now = Math.floor(Date.now() / 1000)
  // The last entry gets the age `ended` and each earlier one is 70 seconds older: four entries
  // that ended 480 seconds ago are 690, 620, 550 and 480 seconds old.
  return said.map(([sender, content], index) => ({
    id: `${sender}-${name}-${index}`,
    timestamp: now - ended - (said.length - 1 - index) * 70,
    sender,
    content: (typeof content === 'string' ? { kind: 'text', text: content } : content) as Message['content'],
  }))
}

const picture = (name: string, width: number, height: number) => ({
  kind: 'picture',
  address: `/api/picture/${width}x${height}-${name}`,
  width,
  height,
})

const runners = ['n12', 'n6', 'n1', 'n3', '13800000000', 'n10', 'n14']
const runnerTexts = [
  '今晚五公里，打卡',
  '膝盖有点酸，走了三公里',
  '步道那段路灯修好了',
  '配速六分半，舒服',
  '明天谁去？我八点到南门',
  '我去',
  '风有点大，大家穿厚一点，跑完记得拉伸，别一停下来就坐着，上次我就是这样抽筋的',
  '第 100 次打卡！',
]

/**
 * Seven senders and eight texts share no factor, so the same sender repeats a text only after 56
 * messages.
 */
const longTalk = (length: number): Message[] => {
  const now = Math.floor(Date.now() / 1000)
  return Array.from({ length }, (_, index) => ({
    id: `${runners[index % 7]}-nightrun-${index}`,
    timestamp: now - 2 * 60 * minute - (length - 1 - index) * 3 * 60 * minute,
    sender: runners[index % 7],
    content: { kind: 'text', text: `${runnerTexts[index % 8]}（${index + 1}）` } as Message['content'],
  }))
}

/**
 * Indexes 0, 5, 10 and 15 are replies from n10. Index 1 comes from n5, because 1 % 4 picks the
 * second sender.
 */
const homework = Array.from({ length: 20 }, (_, index): [string, string] =>
  index % 5
    ? [['n1', 'n5', '13900000000', '13800000000'][index % 4], `第 ${index} 份作业交了`]
    : ['n10', '收到，构图不错'],
)

export const sampleTalks = (): [string, Message[]][] => [
  [
    '13800000000 n1',
    talk('hello', 8 * minute, [
      ['n1', '你家阳台那盆薄荷还能分我一点吗？'],
      ['13800000000', '可以呀，下班给你送过去'],
      ['n1', picture('mint', 900, 1200)],
      ['n1', '花盆都准备好了'],
    ]),
  ],
  [
    '13800000000 13900000000',
    talk('tools', 3 * 60 * minute, [
      ['13900000000', '电钻用完了，放你门口？'],
      ['13800000000', '好，谢谢'],
      ['13800000000', { kind: 'sticker', set: 1, name: 'thumbs-up' }],
    ]),
  ],
  [
    'g-breakfast',
    talk('breakfast', 40 * minute, [
      ['n4', '今天有虾仁小馄饨'],
      ['n5', '给我留一碗！'],
      ['n2', picture('vegetables', 1200, 800)],
      ['n2', '自家种的小青菜，五块一把'],
      ['13900000000', '我要两把'],
    ]),
  ],
  ['g-parcels', talk('parcels', 2 * day, [['n8', '门卫那边有三个三号楼的件']])],
  ['g-course', talk('course', 5 * day, homework)],
  ['g-staff', talk('staff', day, [['13700000000', '二号楼水泵房今天下午检修']])],
  ['g-nightrun', longTalk(10_000)],
]
