import type { Activity } from '@/shared/activities/activityRecords'
import { DraftsController } from '@/shared/publishing/drafts/DraftsController'
import { deleteActivityDrafts, fetchActivityDrafts } from './activityDrafts'

export class ActivityDraftsController extends DraftsController<Activity> {
  protected readonly fetchPage = fetchActivityDrafts
  protected readonly remove = deleteActivityDrafts
  override readonly textLines = 4

  lookOf({ activityImg, activityName, showTime }: Activity) {
    return { cover: activityImg?.split(',')[0] || null, text: activityName, time: showTime }
  }
}
