/*
 * Serves and saves the reviews of courses. A review stores just the id of its author; name and
 * picture are looked up for each page, so they follow changes to the profile.
 */
import { neighbours, peopleOf } from '../account/people.ts'
import { pageOf, signedIn, type Routes } from '../routes.ts'
import { eachInWorld } from '../world.ts'

interface Review {
  id: string
  userId: string
  content: string
  createTime: string
}

const texts = [
  '老师很耐心，会一个个看过来。孩子上完第二节课，回家就把全家人都画了一遍。',
  '教室安静，光线好。',
  '内容很实在，就是一周一次有点少。希望明年多开一个班，同楼的邻居都想来；另外教室的空调温度可以调高一点，坐久了会冷。',
  '认识了三位同楼的邻居，下课一起走回家。',
]

/**
 * Courses with an odd id get up to 12 neighbours, enough for a second page, and even ones 2.
 * Course 6 has two more reviewers before them.
 */
const reviewersOf = (courseId: string) => [
  ...(courseId === '6' ? ['13800000000', '13900000000'] : []),
  ...neighbours.slice(0, Number(courseId) % 2 ? 12 : 2).map(({ userId }) => userId),
]

export const courseReviewsOf = eachInWorld((courseId): Review[] =>
  reviewersOf(courseId).map((userId, index) => ({
    id: `${courseId}-${index}`,
    userId,
    content: texts[index % texts.length],
    createTime: `2026-12-${String(28 - index).padStart(2, '0')} 20:3${index % 10}`,
  })),
)

export const courseReviewRoutes: Routes = {
  'POST /v2/courseEvaluate/page': ({ world, body }) => {
    const { courseId, userId } = body.query as { courseId: string; userId: string }
    // Without a userId the reviews of all users are listed. Filtering comes before paging, so the
    // totals count the matches only.
    const reviews = courseReviewsOf(world, courseId).filter((review) => !userId || review.userId === userId)
    const page = pageOf(reviews, body)
    const list = page.list.map((review) => {
      // Every author must exist among the people of the world, or this destructuring throws.
      const { nickName, avatarUrl } = peopleOf(world).get(review.userId)!
      return { ...review, courseId, userNick: nickName, userPhoto: avatarUrl }
    })
    return { ...page, list }
  },
  'POST /v2/courseEvaluate/save': (call) => {
    const { world, body } = call
    const user = signedIn(call)
    const [courseId, content]: string[] = [body.courseId, body.content]
    const createTime = new Date().toLocaleString('sv').slice(0, 16)
    const id = `${courseId}-${user.userId}-${Date.now()}`
    courseReviewsOf(world, courseId).unshift({ id, userId: user.userId, content, createTime })
  },
}
