import type { ListPage, PageQuery } from '@/data/paging'
import { withoutZeros } from '@/data/amounts'
import { quoted, toMoment } from '@/data/values'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { findLost, sendOnce } from '@/framework/sendOnce'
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
}

/** Gives the activity's id, if the server tells it. Without an answer it may have arrived all the same. */
async function saveActivity(activity: WrittenActivity, draftId?: string | null) {
  const data = { ...activity, ...(draftId && { id: draftId, draftId }) }
  const id = await apiPost('/v2/activity/save', { data }).finally(markActivitiesAndUnionsChanged)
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

const found = (own: Activity, become: string) => ({
  content: contentOf(asWritten(own)),
  answer: own.id,
  says: `${quoted(own.activityName)}（¥${withoutZeros(own.price ?? 0)}）刚才已经${become}`,
})

const newest: PageQuery = { currentPage: 1, numPerPage: 20 }

interface Publishing {
  /** The draft that it has been until now. */
  draftId?: string | null
  /** The union whose activity it is. */
  unionsId?: string | null
  /** The list in which it would stand. */
  fetchPage?: (query: PageQuery) => Promise<ListPage<Activity>>
}

/** Publishes an activity once, however often it is tried. Gives its id, if the server tells it. */
export async function publishActivity(
  activity: WrittenActivity,
  { unionsId, fetchPage = fetchPublishedActivityPage, ...from }: Publishing = {},
) {
  const draftId = from.draftId || (await findLost(draftOf(activity)))
  let isSent = false
  const id = await sendOnce<string | null>({
    thing: unionsId ? `activity of union ${unionsId}` : 'activity',
    content: contentOf(activity),
    send: () => {
      isSent = true
      return saveActivity(activity, draftId)
    },
    look: async () => (await fetchPage(newest)).list.map((own) => found(own, '发布')),
    change: (id) => updateActivity({ ...activity, id: id ?? '' }).then(() => id),
  })
  // Otherwise the server has taken it away.
  if (draftId && !isSent) await deleteActivityDrafts(draftId).catch(reportError)
  return id
}

const draftOf = (activity: WrittenActivity) => ({
  thing: 'activity draft',
  content: contentOf(activity),
  look: async () => {
    const { list } = await fetchActivityDrafts(newest)
    const drafts = await Promise.all(list.map((draft) => fetchActivityDraft(draft.id ?? '')))
    return drafts.map((draft) => found(draft, '存为草稿'))
  },
})

/** Keeps a new draft, or changes the one with the id. */
export const keepActivityDraft = (activity: WrittenActivity, id: string) =>
  id
    ? updateActivityDraft({ ...activity, id, draftId: id })
    : sendOnce<unknown>({
        ...draftOf(activity),
        send: () => saveActivityDraft(activity),
        change: (draft) => updateActivityDraft({ ...activity, id: draft }),
      })
