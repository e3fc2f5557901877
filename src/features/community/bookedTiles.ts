import ActivityIcon from '~icons/ri/flag-line'
import CourseIcon from '~icons/ri/book-open-line'
import DayIcon from '~icons/ri/calendar-event-line'
import { openMyCoursesOf } from '@/features/school/routes'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { CommunityActivityKind } from './communityActivities'
import { openBookedActivities } from './routes'

export const bookedTiles = [
  {
    name: '课程',
    count: 'courseQuantity',
    icon: CourseIcon,
    picture: 'bg_community_q_course.svg',
    open: () => openMyCoursesOf(currentCommunity.id),
  },
  {
    name: '活动',
    count: 'activityQuantity',
    icon: ActivityIcon,
    picture: 'bg_community_q_acitivty.svg',
    open: () => openBookedActivities(CommunityActivityKind.activity),
  },
  {
    name: '社区日',
    count: 'communityDayQuantity',
    icon: DayIcon,
    picture: 'bg_community_q_sq.svg',
    open: () => openBookedActivities(CommunityActivityKind.communityDay),
  },
] as const
