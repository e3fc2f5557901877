/*
 * Serves the reviews of shops, restaurants and sights, each known by a department id. A department
 * starts with sample reviews, and saved ones are put before them in the same list, so pages, tags
 * and the average score all follow. Saving can also move the reviewer's order on and finish a
 * community task.
 */
import type { User } from '../account/people.ts'
import { Kind } from '../activities/sampleActivities.ts'
import { finishStep, Step } from '../community/tasks.ts'
import { sampleRestaurants } from '../merchants/sampleRestaurants.ts'
import { sampleSpots } from '../merchants/sampleScenic.ts'
import { ordersOf } from '../orders/orders.ts'
import { pageOf, signedIn, type Routes } from '../routes.ts'
import { shopNames } from '../shop/goods.ts'
import { eachInWorld, type World } from '../world.ts'

/**
 * Encoded because the names are Chinese; the picture route decodes them again.
 */
const picture = (name: string) => `/api/picture/${encodeURIComponent(name)}`

/** Keyed by the department of the reviews. */
const merchantNames: Record<string, string> = {
  ...shopNames,
  ...Object.fromEntries(sampleRestaurants().map(({ shopId, name }) => [shopId, name])),
  ...Object.fromEntries(sampleSpots().map(({ shopId, funName }) => [shopId, funName])),
}

const tags = [
  { id: 1, tag: '全部' },
  { id: 2, tag: '有图' },
  { id: 3, tag: '好评' },
  { id: 4, tag: '待改进' },
]
const columns = ['环境卫生', '服务态度', '性价比']

const texts = [
  '邻居推荐的，果然没有失望。这里的人认得每一位街坊，孩子喜欢什么也记得清清楚楚，有事打个电话就能解决，周末还特意多等了我们半小时。',
  '一直很稳定，会再来。',
  '周末人多，等了四十分钟。建议早点来，或者提前打电话问问；另外停车位只有六个，骑车来最方便。',
  '',
  '第二次光顾了，依然满意，推荐给大家！',
]
const names = ['林女士', '老周', '小满的妈妈', '住在三栋的阿强', '喜欢散步和拍照的退休教师陈老师', '豆豆']

/**
 * The number of pictures goes round through 3, 0, 1, 5 and 0, so reviews without any occur too.
 */
const picturesOf = (index: number) =>
  Array.from({ length: [3, 0, 1, 5, 0][index % 5] }, (_, at) => picture(`评价${index}-${at}`))

/**
 * Builds new objects on each call, so departments don't share reviews. Dates run from the 28th
 * back to the 6th, newest first, and 23 reviews fill three pages of ten.
 */
const sampleReviews = () =>
  Array.from({ length: 23 }, (_, index) => ({
    userPhoto: picture(names[index % names.length]) as string | null,
    createUserId: `90${index}`,
    createUserName: names[index % names.length],
    createTime: `2026-12-${String(28 - index).padStart(2, '0')} 18:2${index % 10}`,
    score: [5, 4.5, 3, null, 4][index % 5],
    content: texts[index % texts.length],
    photoArr: picturesOf(index),
  }))
type Review = ReturnType<typeof sampleReviews>[number]

/**
 * Tag 1 has no entry, and the page route then keeps every review. A review without a score is
 * neither good (3) nor in need of improvement (4).
 */
const isTagged: Record<number, (review: Review) => boolean> = {
  2: ({ photoArr }) => photoArr.length > 0,
  3: ({ score }) => (score ?? 0) >= 4,
  4: ({ score }) => score !== null && score < 4,
}

/**
 * Leaves out missing scores instead of counting them as 0, and returns null if none is left. The
 * rest is rounded to one decimal: the samples add up to 78.5 over 19 scores, which gives 4.1.
 */
const average = (scores: (number | null)[]) => {
  const given = scores.filter((score) => score !== null)
  const sum = given.reduce((sum, score) => sum + score, 0)
  return given.length ? Math.round((sum / given.length) * 10) / 10 : null
}

/**
 * The Swedish locale writes "2026-12-28 18:20:00"; the first 16 characters drop the seconds, to
 * match the samples.
 */
const reviewBy = (user: User, score: number | null, content: string, photoArr: string[]): Review => ({
  userPhoto: user.avatarUrl,
  createUserId: user.userId,
  createUserName: user.nickName,
  createTime: new Date().toLocaleString('sv').slice(0, 16),
  score,
  content,
  photoArr,
})

/**
 * These departments start with an empty list, so their score is null until somebody reviews them.
 */
const withoutReviews = ['111', '731']

export const reviewsOf = eachInWorld((deptId) => (withoutReviews.includes(deptId) ? [] : sampleReviews()))

export const scoreOf = (world: World, deptId: string) =>
  average(reviewsOf(world, deptId).map(({ score }) => score))

export const reviewRoutes: Routes = {
  'GET /v1/quality/project/queryByDeptId': ({ world, query }) => ({
    score: scoreOf(world, query.incomeDeptId),
    evaluation: columns.map((desc, key) => ({ desc, key, value: [4.8, 4.5, 4.9][key], weight: 1 })),
    id: `project-${query.incomeDeptId}`,
    incomeDeptId: query.incomeDeptId,
    name: merchantNames[query.incomeDeptId] ?? '澄川里邻里中心',
    evaluationColumn: columns.map((desc, key) => ({ desc, key, value: null, weight: 1 })),
    tags,
  }),
  'POST /v1/quality/evaluation/page': ({ world, body }) => {
    const { incomeDeptId, tagId }: { incomeDeptId: string; tagId: number } = body.query
    const reviews = reviewsOf(world, incomeDeptId)
    return pageOf(reviews.filter(isTagged[tagId] ?? (() => true)), body)
  },
  'POST /v1/quality/evaluation/save': (call) => {
    const { world, origin, body } = call
    const user = signedIn(call)
    // Only the user's own orders are searched. The review is saved whether or not one matches.
    const order = ordersOf(world, user).find(({ orderNo }) => orderNo === body.itemId)
    if (order) order.status = 5
    if (order?.details.businessType === Kind.community) finishStep(world, user.userId, Step.impressions)
    const columns: { value: number | null }[] = body.evaluationList
    // Splitting an empty string gives one empty name, which the filter drops so that it doesn't
    // become a picture address.
    const photos = String(body.photo).split(',').filter(Boolean)
    const addresses = photos.map((name) => `${origin}/api/qiniu/files/${name}`)
    // The review's score is the mean of the columns that were rated: 5, 4 and null give 4.5.
    const score = average(columns.map(({ value }) => value))
    reviewsOf(world, body.incomeDeptId).unshift(reviewBy(user, score, body.content, addresses))
  },
}
