import type { Feature } from '../feature.ts'
import { pageOf, signedIn } from '../routes.ts'
import { activitiesOf } from './sampleActivities.ts'

export const activities: Feature = {
  routes: {
    'POST /v2/activity/draft/page': (call) => signedIn(call) && pageOf([], call.body),
    'POST /v2/activity/pageCourseList': ({ body }) => pageOf(activitiesOf(body.query ?? {}), body),
  },
  links: { 活动: '/course' },
}
