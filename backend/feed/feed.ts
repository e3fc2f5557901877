import { authorFor, follows } from '../account/people.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { notify } from './feedMessages.ts'
import { addressOf, postsOf, type Post } from './samplePosts.ts'

const tenThousands = (count: number) => (count < 10_000 ? String(count) : `${(count / 10_000).toFixed(1)}万`)

/** A post as the caller sees it. */
function answerOf(call: Call, post: Post) {
  const { id, title = '', content = '', activity, course, place, topics = [] } = post
  const pictures = post.pictures.map(addressOf)
  const createTime = post.time.toLocaleString('sv')
  return {
    id,
    title,
    content,
    uid: post.author.userId,
    author: authorFor(call, post.author),
    cover: pictures[0] ?? '',
    mediasType: post.isVideo ? 1 : 0,
    mediasVOs: post.isVideo ? [`${call.origin}/api/video/${id}`] : pictures,
    activityVOS: activity ? [{ id: `a${id}`, activityName: activity, indexImg: pictures[0] }] : [],
    courseVOS: course ? [{ id: `c${id}`, title: course, imgUrl: pictures.slice(0, 1) }] : [],
    topicVOS: topics.map((name) => ({ id: `t-${name}`, name })),
    tids: activity ? `a${id}` : '',
    cids: course ? `c${id}` : '',
    zone: place ? { name: place, address: '澄川路 846 号', lon: '113.94', lat: '22.53' } : null,
    isLike: post.likedBy.has(call.user?.userId ?? '') ? 1 : 0,
    likes: post.likes,
    comments: post.comments,
    views: post.views,
    viewsStr: tenThousands(post.views),
    isRecommend: post.recommended ? 1 : 0,
    createTime,
    timeStr: createTime.slice(5, 16),
    ipLocation: '广东',
  }
}

/** A list of the posts that are meant for the caller. */
const listOf =
  (isMeant: (post: Post, call: Call) => boolean): Routes[string] =>
  (call) => {
    const page = pageOf(
      postsOf(call.world).filter((post) => isMeant(post, call)),
      call.body,
    )
    return { ...page, list: page.list.map((post) => answerOf(call, post)) }
  }

interface Search {
  title?: string
  mediasType?: number | string
}

function isFound(post: Post, { title = '', mediasType = '' }: Search = {}) {
  const isOfType = mediasType === '' || mediasType === null || Number(mediasType) === Number(post.isVideo)
  return isOfType && `${post.title}${post.content}`.includes(title)
}

function setLike(call: Call) {
  const { userId } = signedIn(call)
  const post = postsOf(call.world).find(({ id }) => id === call.body.sid)
  if (!post) throw new Refusal(500, '动态不存在')
  const isLiked = call.body.type === 1
  if (isLiked !== post.likedBy.has(userId)) post.likes += isLiked ? 1 : -1
  post.likedBy[isLiked ? 'add' : 'delete'](userId)
  if (isLiked) notify(call.world, post.author.userId, { type: 'like_status', from: userId, post })
}

const postTopics = ['春天来了', '澄川里随手拍', '邻里日常', '一起运动', '阳台菜园', '低碳生活', '周末去哪儿']
const activityTopics = ['周末去哪儿', '一起运动', '亲子时光', '手作', '读书会']

const count = 10

/** The newest posts by cursor, which is how many have been sent. */
function channelPage(call: Call) {
  const sent = Number(call.body.cursor) || 0
  const posts = postsOf(call.world)
  const list = posts.slice(sent, sent + count).map((post) => answerOf(call, post))
  const hasMore = sent + count < posts.length
  return {
    list,
    emptyList: !list.length,
    notEmptyList: !!list.length,
    nextCursor: hasMore ? `${sent + count}` : null,
  }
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
  'POST /v2/feed/status/others': listOf(
    ({ author }, { body }) => author.userId === (body.query as { uid?: string } | undefined)?.uid,
  ),
  'POST /v2/feed/status/myPage': listOf(({ author }, { user }) => author.userId === user?.userId),
  // The sample neighbourhood lies in whatever city the phone is in.
  'POST /v2/feed/status/city': listOf(({ place }) => !!place),
  'POST /v1/feed/status/like': setLike,
  'POST /v1/feed/status/channel/recoomend': channelPage,
  'GET /v1/feed/topic/tags': ({ query }) =>
    (query.tagType === '2' ? activityTopics : postTopics).map((name) => ({ id: `t-${name}`, name })),
}
