import { authorFor, follows } from '../account/people.ts'
import { pageOf, Refusal, rowsAfter, signedIn, type Call, type Routes } from '../routes.ts'
import { cardOf } from '../school/courseResponses.ts'
import { coursesOf } from '../school/sampleCourses.ts'
import { notify } from './feedMessages.ts'
import { addressOf, postsOf, type Post } from './samplePosts.ts'

const tenThousands = (count: number) => (count < 10_000 ? String(count) : `${(count / 10_000).toFixed(1)}万`)

export function responseOf(call: Call, post: Post) {
  const { id, title = '', content = '', activity, course, place, topics = [] } = post
  const pictures = post.pictures.map(addressOf)
  const mediasVOs = post.isVideo ? [`${call.origin}/api/video/${id}`] : pictures
  const linked = coursesOf(call.world).filter(({ title }) => title === course)
  const createTime = post.time.toLocaleString('sv')
  return {
    id,
    title,
    content,
    uid: post.author.userId,
    author: authorFor(call, post.author),
    cover: pictures[0] ?? '',
    mediasType: post.isVideo ? 1 : 0,
    medias: mediasVOs.join(','),
    mediasVOs,
    normalMediasVOs: post.isVideo ? [] : pictures,
    activityVOS: activity ? [{ id: `a${id}`, activityName: activity, indexImg: pictures[0] }] : [],
    courseVOS: linked.map(cardOf),
    topicVOS: topics.map((name) => ({ id: `t-${name}`, name })),
    tids: activity ? `a${id}` : '',
    cids: linked.map(({ id }) => id).join(','),
    zone: place ? { name: place, address: '澄川路 846 号', lon: '113.94', lat: '22.53' } : null,
    isLike: post.likedBy.has(call.user?.userId ?? '') ? 1 : 0,
    likes: post.likes,
    comments: post.comments.length,
    views: post.views,
    viewsStr: tenThousands(post.views),
    isRecommend: post.recommended ? 1 : 0,
    createTime,
    timeStr: createTime.slice(5, 16),
    ipLocation: '广东',
    ...post.written,
  }
}

const listOf =
  (matches: (post: Post, call: Call) => boolean): Routes[string] =>
  (call) => {
    const page = pageOf(
      postsOf(call.world).filter((post) => matches(post, call)),
      call.body,
    )
    return { ...page, list: page.list.map((post) => responseOf(call, post)) }
  }

interface Search {
  title?: string
  mediasType?: number | string
}

function isFound(post: Post, { title = '', mediasType = '' }: Search = {}) {
  const isOfType = mediasType === '' || mediasType === null || Number(mediasType) === Number(post.isVideo)
  return isOfType && `${post.title}${post.content}`.includes(title)
}

export function findPost({ world }: Call, id: string) {
  const post = postsOf(world).find((post) => post.id === id)
  if (!post) throw new Refusal(500, '动态不存在')
  return post
}

function detail(call: Call) {
  const post = findPost(call, call.body.id)
  post.views++
  return responseOf(call, post)
}

function remove(call: Call) {
  const post = findPost(call, call.body.id)
  if (post.author.userId !== signedIn(call).userId) throw new Refusal(500, '只能删除自己的动态')
  const posts = postsOf(call.world)
  posts.splice(posts.indexOf(post), 1)
}

function suggest({ world, body }: Call) {
  const keyword = String(body.title).toLowerCase()
  const titles = postsOf(world).map(({ title = '' }) => title)
  return [...new Set(titles)].filter((title) => title.toLowerCase().includes(keyword)).slice(0, 10)
}

function recommendVideos(call: Call) {
  const videos = postsOf(call.world).filter(({ isVideo }) => isVideo)
  const { query, numPerPage } = call.body as { query?: { id?: string }; numPerPage?: number }
  const start = videos.findIndex(({ id }) => id === query?.id) + 1
  const others = [...videos.slice(start), ...videos.slice(0, Math.max(start - 1, 0))]
  return { list: others.slice(0, numPerPage).map((post) => responseOf(call, post)) }
}

function setLike(call: Call) {
  const { userId } = signedIn(call)
  const post = findPost(call, call.body.sid)
  const isLiked = call.body.type === 1
  if (isLiked !== post.likedBy.has(userId)) post.likes += isLiked ? 1 : -1
  post.likedBy[isLiked ? 'add' : 'delete'](userId)
  if (isLiked) notify(call.world, post.author.userId, { type: 'like_status', from: userId, post })
}

const postTopics = ['春天来了', '澄川里随手拍', '邻里日常', '一起运动', '阳台菜园', '低碳生活', '周末去哪儿']
const activityTopics = ['周末去哪儿', '一起运动', '亲子时光', '手作', '读书会']

function channelPage(call: Call) {
  const { rows, cursor } = rowsAfter(postsOf(call.world), call.body, 'newest first')
  return { list: rows.map((post) => responseOf(call, post)), nextCursor: cursor }
}

export const feedRoutes: Routes = {
  'POST /v2/feed/status/recommend': listOf((post, { body }) => isFound(post, body.query)),
  'POST /v2/feed/status/video': listOf(({ isVideo }) => isVideo),
  'POST /v2/feed/status/follow': (call) => {
    const { userId } = signedIn(call)
    return listOf(({ author }) => author.userId === userId || follows(call.world, userId, author.userId))(
      call,
    )
  },
  'POST /v2/feed/status/others': listOf(({ author, isVideo }, { body }) => {
    const { uid, mediasType } = (body.query ?? {}) as { uid?: string; mediasType?: number }
    return author.userId === uid && (mediasType !== 1 || isVideo)
  }),
  'POST /v2/feed/status/myPage': listOf(({ author }, { user }) => author.userId === user?.userId),
  // The sample neighbourhood is in whatever city the phone is in.
  'POST /v2/feed/status/city': listOf(({ place }) => !!place),
  'POST /v2/feed/status/detail': detail,
  'POST /v2/feed/status/remove': remove,
  'POST /v2/feed/status/searchTree': suggest,
  'POST /v2/feed/status/videoRecommend': recommendVideos,
  'POST /v1/feed/status/like': setLike,
  'POST /v1/feed/status/channel/recoomend': channelPage,
  'GET /v1/feed/topic/tags': ({ query }) =>
    (query.tagType === '2' ? activityTopics : postTopics).map((name) => ({ id: `t-${name}`, name })),
}
