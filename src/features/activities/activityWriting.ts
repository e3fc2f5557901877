import type { ListPage, PageQuery } from '@/data/paging'
import { toMoment } from '@/data/values'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { changeEarlier } from '@/framework/overlays/settleEarlier'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { sendOnce } from '@/net/sendOnce'
import type { Activity } from '@/shared/activities/activityRecords'
import type { LocationInfo } from '@/shared/locationInfo'
import { fetchPublishedActivityPage } from './activityRequests'
import {
  deleteActivityDrafts,
  fetchActivityDraft,
  fetchActivityDrafts,
  saveActivityDraft,
  updateActivityDraft,
} from './drafts/activityDrafts'

/** An activity as an editor sends it. */
export interface WrittenActivity {
  activityName: string | null
  activityContent: string | null
  activityImgArr: (string | null)[]
  peoples: number | string | null
  price: number | string | null
  startTime: string | number | null
  endTime: string | number | null
  zone: LocationInfo | null
  zoneId?: string | null
  /** The draft that it has been until now. */
  draftId?: string
}

/** Gives the activity's id, if the server tells it. */
async function saveActivity(activity: WrittenActivity) {
  const id = await apiPost('/v2/activity/save', { data: activity })
  return typeof id === 'string' || typeof id === 'number' ? String(id) : null
}

export const updateActivity = (activity: WrittenActivity & { id: string }) =>
  apiPost('/v2/activity/update', { data: activity }).finally(markActivitiesAndUnionsChanged)

/** What tells an activity from others, as an editor sends it and as the server has it. */
const contentOf = (activity: WrittenActivity) => {
  const { activityName, activityContent, activityImgArr, peoples, price, zone, zoneId } = activity
  return [
    ...[activityName || '', activityContent || '', storedNames(activityImgArr.join())],
    ...[Number(peoples), Number(price), toMoment(activity.startTime), toMoment(activity.endTime)],
    ...(zoneId && zoneId !== 'null' ? [zoneId] : [zone?.address || '', zone?.detailAddress || '']),
  ]
}

const asWritten = (activity: Activity): WrittenActivity => ({ ...activity, zone: activity.zoneInfo })

const newest: PageQuery = { currentPage: 1, numPerPage: 20 }

interface Publishing {
  isSameOne: boolean
  /** The union whose activity it is. */
  unionsId?: string | null
  /** The list in which it would stand. */
  fetchPage?: (query: PageQuery) => Promise<ListPage<Activity>>
}

/** Publishes an activity once, however often it is tried. Gives its id, if the server tells it. */
export async function publishActivity(
  activity: WrittenActivity,
  { isSameOne, unionsId, fetchPage = fetchPublishedActivityPage }: Publishing,
) {
  let isSent = false
  const id = await sendOnce<string | null>({
    thing: unionsId ? `activity of union ${unionsId}` : 'activity',
    content: contentOf(activity),
    send: () => {
      isSent = true
      // Without an answer it may have arrived all the same.
      return saveActivity(activity).finally(markActivitiesAndUnionsChanged)
    },
    look: async () =>
      (await fetchPage(newest)).list.map((own) => ({ content: contentOf(asWritten(own)), answer: own.id })),
    settle: changeEarlier(isSameOne, '上次的活动已经发布', async (id) => {
      await updateActivity({ ...activity, id: id ?? '' })
      return id
    }),
  })
  // Otherwise the server has taken it away.
  if (activity.draftId && !isSent) await deleteActivityDrafts(activity.draftId).catch(reportError)
  return id
}

/** Keeps a new draft, or changes the one with the id. */
export const keepActivityDraft = (activity: WrittenActivity, id: string, isSameOne: boolean) =>
  id
    ? updateActivityDraft({ ...activity, id })
    : sendOnce<unknown>({
        thing: 'activity draft',
        content: contentOf(activity),
        send: () => saveActivityDraft(activity),
        look: async () => {
          const { list } = await fetchActivityDrafts(newest)
          const drafts = await Promise.all(list.map((draft) => fetchActivityDraft(draft.id ?? '')))
          return drafts.map((draft) => ({ content: contentOf(asWritten(draft)), answer: draft.id }))
        },
        settle: changeEarlier(isSameOne, '上次的草稿已经保存', (draft) =>
          updateActivityDraft({ ...activity, id: draft }),
        ),
      })
