import type { Feature } from '../feature.ts'
import { pageOf, signedIn } from '../routes.ts'

export const activities: Feature = {
  routes: {
    'POST /v2/activity/draft/page': (call) => signedIn(call) && pageOf([], call.body),
  },
  links: { 活动: '/course' },
}
