import { waterWarning } from '../community/notices.ts'
import { authorFor, isKnown, peopleOf } from '../account/people.ts'
import type { Feature } from '../feature.ts'
import { rowsAfter, signedIn, type Call } from '../routes.ts'
import { eachInWorld, type World } from '../world.ts'
import { addressOf, postsOf, type Post } from './samplePosts.ts'

type Kind = 'comment' | 'follow' | 'like_status' | 'like_comment' | 'system'

interface Message {
  id: string
  type: Kind
  time: Date
  isRead: boolean
  /** Missing for messages of the platform. */
  from?: string
  title: string
  reply?: string
  content?: string
  post?: Post
  linkurl?: string
}

const hour = 60 * 60 * 1000
const titles: Record<Kind, string> = {
  comment: '评论了你的动态',
  follow: '关注了你',
  like_status: '赞了你的动态',
  like_comment: '赞了你的评论',
  system: '',
}

type Sample = [hoursAgo: number, Omit<Message, 'id' | 'time' | 'title' | 'isRead'> & { title?: string }]

const reactionsTo = (post: Post): Sample[] => [
  [0.2, { type: 'like_status', from: 'n1', post, content: post.title }],
  [1, { type: 'comment', from: 'n5', post, content: post.title, reply: '明天一起去吗？我带上新相机' }],
  [26, { type: 'like_comment', from: 'n3', post, content: '豆浆店六点就开门了' }],
  [50, { type: 'comment', from: 'n2', post, content: post.title, reply: '说到我心里去了' }],
]

const newFans: Sample[] = [
  [3, { type: 'follow', from: 'n6' }],
  [75, { type: 'follow', from: 'n2' }],
]

/** Newest first. Samples from the last day are unread. */
const messagesOf = eachInWorld((userId, world): Message[] => {
  const post = postsOf(world).find(({ author }) => author.userId === userId)
  const linkurl = 'vorneluser://page/postsMessageDetail?id=1'
  const samples: Sample[] = [
    ...(post ? reactionsTo(post) : []),
    ...(isKnown(userId) ? newFans : []),
    [5, { type: 'system', title: '供水管道检修', content: waterWarning(), linkurl }],
  ]
  samples.sort(([one], [other]) => one - other)
  return samples.map(([hoursAgo, sample], index) => ({
    id: `m${index}`,
    time: new Date(Date.now() - hoursAgo * hour),
    isRead: hoursAgo > 24,
    title: titles[sample.type],
    ...sample,
  }))
})

let last = 0

/** A repeated like or follow is ignored. */
export function notify(
  world: World,
  userId: string,
  message: { type: Kind; from: string; post?: Post; reply?: string },
) {
  const messages = messagesOf(world, userId)
  const isKnown = messages.some(
    ({ type, from, post }) =>
      type !== 'comment' && type === message.type && from === message.from && post === message.post,
  )
  if (userId === message.from || isKnown) return
  const title = titles[message.type]
  messages.unshift({
    id: `new${++last}`,
    time: new Date(),
    isRead: false,
    title,
    content: message.post?.title,
    ...message,
  })
}

export const announce = (
  world: World,
  userId: string,
  message: Pick<Message, 'title' | 'content' | 'linkurl'>,
) =>
  void messagesOf(world, userId).unshift({
    id: `new${++last}`,
    type: 'system',
    time: new Date(),
    isRead: false,
    ...message,
  })

function responseFor(
  call: Call,
  { id, type, time, isRead, from, title, reply, content, post, linkurl }: Message,
) {
  const person = from && peopleOf(call.world).get(from)
  return {
    id,
    type,
    title,
    content,
    replayContent: reply,
    fromUid: from,
    fromUser: person ? authorFor(call, person) : null,
    target: post?.id,
    urlType: post?.isVideo ? 1 : 0,
    cover: post?.pictures[0] && addressOf(post.pictures[0]),
    createTime: time.toLocaleString('sv').slice(0, 16),
    isRead: Number(isRead),
    linkurl,
  }
}

const ofKinds = (call: Call, kinds: string[]) =>
  messagesOf(call.world, signedIn(call).userId).filter(({ type }) => !kinds.length || kinds.includes(type))

const unread = (messages: Message[]) => messages.filter(({ isRead }) => !isRead).length

export const feedMessages: Feature = {
  routes: {
    'GET /v1/feed/msg/counts': (call) =>
      call.user ? unread(ofKinds(call, (call.query.types ?? '').split(',').filter(Boolean))) : 0,
    'POST /v1/feed/msg/list': (call) => {
      const { rows, cursor } = rowsAfter(ofKinds(call, call.body.types), call.body, 'newest first')
      return { list: rows.map((message) => responseFor(call, message)), nextCursor: cursor }
    },
    'POST /v1/feed/msg/notify': (call) => {
      const messages = ofKinds(call, ['system'])
      const notice = {
        id: 'system',
        title: '系统消息',
        content: messages[0]?.title ?? '暂无消息',
        icon: '/api/picture/notices',
        statusCount: unread(messages),
        totalCount: messages.length,
        types: ['system'],
        linkurl: 'vorneluser://page/postsMessageSystem',
      }
      return { list: [notice], nextCursor: null }
    },
    'POST /v1/feed/msg/read': (call) => {
      for (const message of ofKinds(call, call.body.types)) message.isRead = true
    },
    'POST /v1/feed/msg/removeByIds': (call) => {
      const messages = messagesOf(call.world, signedIn(call).userId)
      const ids = call.body.ids as string[]
      messages.splice(0, Infinity, ...messages.filter(({ id }) => !ids.includes(id)))
    },
  },
  links: { 消息通知: '/postsMessage', 互动消息: '/postsMessagePosts' },
}
