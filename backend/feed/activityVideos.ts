import { peopleOf } from '../account/people.ts'
import { activitiesOf } from '../activities/sampleActivities.ts'
import { signedIn, type Routes } from '../routes.ts'
import { eachInWorld } from '../world.ts'

const likedBy = eachInWorld(() => new Set<string>())

export const activityVideoRoutes: Routes = {
  'POST /v1/total/feed/info': ({ world, body, user, origin }) => {
    const id = String(body.id)
    const activity = activitiesOf(world).find((activity) => activity.id === id)
    const { nickName, avatarUrl } = peopleOf(world).get(activity?.organiser ?? '') ?? {}
    const fans = likedBy(world, id)
    return {
      id,
      isLike: fans.has(user?.userId ?? '') ? 1 : 0,
      likeCount: 26 + fans.size,
      user: { nickName, avatarUrl },
      videoUrl: `${origin}/api/video/activity${id}`,
    }
  },
  'POST /v1/total/feed/like': (call) => {
    const { sid, type } = call.body
    likedBy(call.world, sid)[type === 1 ? 'add' : 'delete'](signedIn(call).userId)
  },
}
