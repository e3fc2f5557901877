import { responseOf as activityResponse } from '../activities/activityResponses.ts'
import { activitiesOf } from '../activities/sampleActivities.ts'
import { finishStep, Step } from '../community/tasks.ts'
import { pageOf, Refusal, signedIn, type Call, type Routes } from '../routes.ts'
import { linkedCourses } from '../school/courseResponses.ts'
import { eachInWorld } from '../world.ts'
import { responseOf, findPost } from './feed.ts'
import { postsOf } from './samplePosts.ts'

/** Addresses and ids are separated by commas. */
interface Written {
  title: string
  content: string
  mediasType?: number
  medias?: string
  cover?: string
  topicId?: string
  tids?: string
  cids?: string
  zone?: object
}
interface Draft extends Written {
  id: string
  time: Date
}

const split = (texts = '') => texts.split(',').filter(Boolean)

function responseFor(call: Call, written: Written) {
  const { title, content, mediasType = 0, medias = '', cover = '', zone = null } = written
  const { topicId, tids = '', cids = '' } = written
  const addresses = split(medias)
  const topics = split(topicId).map((id) => ({ id, name: id.replace('t-', '') }))
  const isLinked = (ids: string) => (item: { id: string }) => split(ids).includes(item.id)
  return {
    ...{ title, content, mediasType, medias, cover, zone, tids, cids },
    mediasVOs: addresses,
    normalMediasVOs: mediasType ? [] : addresses,
    topicVOS: topics,
    topicList: topics.map(({ id, name }) => ({ topicId: id, topicName: name })),
    activityVOS: activitiesOf(call.world)
      .filter(isLinked(tids))
      .map((activity) => activityResponse(call, activity)),
    courseVOS: linkedCourses(call, split(cids)),
  }
}

const sampleDrafts: Written[] = [
  {
    title: '阳台上的小菜园，第三周',
    content: '#阳台菜园 薄荷长疯了，罗勒刚冒头。有没有邻居想要分几株？',
    mediasType: 0,
    medias: '/api/picture/1080x1440-draft1?w=1080&h=1440,/api/picture/1200x900-draft2?w=1200&h=900',
    cover: '/api/picture/1080x1440-draft1?w=1080&h=1440',
    topicId: 't-阳台菜园',
    zone: { name: '天台花园', address: '澄川路 846 号', lat: '22.53', lon: '113.94' },
  },
  { title: '', content: '周末想组织一次旧书交换，地点还没想好……' },
]

let [lastId, lastPostId] = [sampleDrafts.length, 20_000]
const withId = (written: Written, number = ++lastId): Draft => ({
  ...written,
  id: `draft${number}`,
  time: new Date(),
})

const draftsOf = eachInWorld((userId) =>
  userId === '13800000000' ? sampleDrafts.map((draft, index) => withId(draft, index + 1)) : [],
)
const own = (call: Call) => draftsOf(call.world, signedIn(call).userId)

function findDraft(call: Call) {
  const draft = own(call).find(({ id }) => id === call.body.id)
  if (!draft) throw new Refusal(500, '草稿不存在')
  return draft
}

function removeDraft(call: Call, id: string) {
  const drafts = own(call)
  drafts.splice(0, drafts.length, ...drafts.filter((draft) => draft.id !== id))
}

function draftResponse(call: Call, draft: Draft) {
  const { activityVOS, ...response } = responseFor(call, draft)
  return {
    ...response,
    id: draft.id,
    topicIds: split(draft.topicId),
    activities: activityVOS,
    showTime: draft.time.toLocaleString('sv').slice(5, 16),
  }
}

function publish(call: Call) {
  const { draftId, ...written } = call.body as unknown as Written & { draftId: string }
  if (!written.medias) throw new Refusal(500, '请选择图片或视频')
  const posts = postsOf(call.world)
  const post = {
    id: String(++lastPostId),
    author: signedIn(call),
    time: new Date(),
    likes: 0,
    comments: [],
    views: 0,
    likedBy: new Set<string>(),
    ...fieldsOf(call, written),
  }
  posts.unshift(post)
  removeDraft(call, draftId)
  finishStep(call.world, post.author.userId, Step.post)
  return responseOf(call, post)
}

const fieldsOf = (call: Call, written: Written) => ({
  title: written.title,
  content: written.content,
  isVideo: written.mediasType === 1,
  pictures: split(written.cover),
  written: responseFor(call, written),
})

function update(call: Call) {
  const post = findPost(call, call.body.id)
  if (post.author.userId !== signedIn(call).userId) throw new Refusal(500, '只能修改自己的动态')
  Object.assign(post, fieldsOf(call, call.body as unknown as Written))
  return responseOf(call, post)
}

export const postWritingRoutes: Routes = {
  'POST /v2/feed/status/save': publish,
  'POST /v2/feed/status/update': update,
  'POST /v2/feed/statusDraft/page': (call) => {
    const page = pageOf(own(call), call.body)
    return { ...page, list: page.list.map((draft) => draftResponse(call, draft)) }
  },
  'POST /v2/feed/statusDraft/detail': (call) => draftResponse(call, findDraft(call)),
  'POST /v2/feed/statusDraft/save': (call) => void own(call).unshift(withId(call.body as unknown as Written)),
  'POST /v2/feed/statusDraft/update': (call) =>
    void Object.assign(findDraft(call), call.body, { time: new Date() }),
  'POST /v2/feed/statusDraft/remove': (call) => {
    removeDraft(call, call.body.id)
    return true
  },
}
