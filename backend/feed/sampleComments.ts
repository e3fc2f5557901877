import { neighbours, type User } from '../account/people.ts'

export interface Comment {
  id: string
  author: User
  content: string
  time: Date
  /** The top-level comment of its thread. */
  thread?: Comment
  repliedTo?: Comment
}

const remarks = [
  '好漂亮！周末带孩子去看看。',
  '求具体位置，导航搜不到🥲',
  '在南门出来右转，过了小桥就能看到，停车的话建议停在社区食堂后面，步行三分钟。',
  '收藏了',
  '昨天也路过那里，完全没有注意到，谢谢分享～',
  '+1',
  '拍得真好，用的什么相机？',
]
const replies = [
  '手机拍的，什么都没调。',
  '我也想知道！',
  '一起去呀',
  '周六上午十点，老地方见。',
  '好的，收到。',
]

/** Oldest first, each followed by its replies. Every fourth post has a long thread. */
export function sampleComments(post: number): Comment[] {
  const comments: Comment[] = []
  const add = (content: string, place: Pick<Comment, 'thread' | 'repliedTo'> = {}) => {
    const number = comments.length + 1
    const comment = {
      id: `${post}-${number}`,
      author: neighbours[(post + number * 3) % neighbours.length],
      content,
      time: new Date(Date.now() - (60 - number) * 11 * 60_000),
      ...place,
    }
    comments.push(comment)
    return comment
  }
  for (let number = 0; number < (post * 5) % 13; number++) {
    const thread = add(remarks[(post + number) % remarks.length])
    const count = number === 1 && post % 4 === 0 ? 8 : (post + number) % 3
    let last = thread
    for (let reply = 0; reply < count; reply++) {
      last = add(replies[(number + reply) % replies.length], { thread, repliedTo: reply % 2 ? last : thread })
    }
  }
  return comments
}
