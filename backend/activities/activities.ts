import { pageOf, signedIn, type Routes } from '../routes.ts'

export const activityRoutes: Routes = {
  'POST /v2/activity/draft/page': (call) => signedIn(call) && pageOf([], call.body),
}
