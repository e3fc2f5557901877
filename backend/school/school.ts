import type { Feature } from '../feature.ts'
import { pageOf } from '../routes.ts'

interface Course {
  title: string
  globalCategoryId: string
  courseFormatTime: string
  /** 8: every place is taken. */
  state?: number
}

const samples: Course[] = [
  { title: '水彩入门', globalCategoryId: '1', courseFormatTime: '每周日 09:30-11:00' },
  { title: '太极二十四式', globalCategoryId: '2', courseFormatTime: '每周二、四 07:00-08:00', state: 8 },
  { title: '绿植养护小课堂', globalCategoryId: '3', courseFormatTime: '3月6日 14:00-16:00' },
  {
    title: '给零基础邻居的手机摄影课：从构图、光线到修图，一学期拍出自己的澄川里影集（含两次外拍）',
    globalCategoryId: '1',
    courseFormatTime: '2027年3月1日至7月12日 每周六 14:00-16:30',
  },
]

export const courses = samples.map((course, index) => ({
  id: index + 1,
  img: `/api/picture/750x360-course${index + 1}`,
  consultCount: course.title.length ** 3,
  lessonCount: 4 + index * 4,
  state: 1,
  stateName: course.state ? '已满员' : '报名中',
  categoryName: ['艺术', '运动', '生活'][Number(course.globalCategoryId) - 1],
  price: index * 60,
  ...course,
}))

export const school: Feature = {
  routes: {
    'POST /v2/course/index': ({ body: { globalCategoryId = '', keyword = '' } }) => ({
      courseList: courses
        .filter((course) => !globalCategoryId || course.globalCategoryId === globalCategoryId)
        .filter((course) => course.title.includes(keyword)),
    }),
    // Everybody has enrolled in all of them.
    'GET /v2/course/order/myList': ({ user }) => {
      const orders = (user ? courses : []).map((course) => ({
        id: `order${course.id}`,
        courseId: course.id,
        courseInfo: course,
      }))
      return { finishList: orders.slice(0, 1), unFinishList: orders.slice(1) }
    },
    // Every teacher teaches all of them.
    'POST /v2/course/promoterCoursePage': ({ body }) => pageOf(courses, body),
  },
  links: { 我的课程: '/mySchoolCourse' },
}
