/*
 * Publishes activities and keeps drafts without creating a second copy when a response gets lost.
 * For both, a Findable pairs the content that was sent with a search for it on the server, and
 * sendUnlessThere and findUnanswered work with that pair. The searches rely on contentOf, which
 * brings written and stored activities into the same form. Publishing and updating mark the lists
 * as changed even after an error, because the server may have carried out the request.
 */
import type { ListPage, PageQuery } from '@/data/paging'
import { isSameJson } from '@/data/decodeJson'
import { parseServerTime } from '@/data/dates'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { findUnanswered, sendUnlessThere, type Findable } from '@/framework/sendUnlessThere'
import { reportError } from '@/framework/reportError'
import { storedNames } from '@/media/upload/storedNames'
import { apiPost } from '@/net/apiClient'
import { recreateIfGone } from '@/net/whenGone'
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

async function saveActivity(activity: WrittenActivity, draftId?: string | null) {
  // The draft's id goes under both names, or under neither if there is no draft.
  const data = { ...activity, ...(draftId && { id: draftId, draftId }) }
  const id = await apiPost('/v2/activity/save', { data })
  // A numeric id such as 42 becomes "42". Null only means that no id came back, not that saving
  // failed.
  return typeof id === 'string' || typeof id === 'number' ? String(id) : null
}

export const updateActivity = (activity: WrittenActivity & { id: string }) =>
  apiPost('/v2/activity/update', { data: activity, repeatable: true }).finally(markActivitiesAndUnionsChanged)

/** Identifies an activity. Comparable between sent and stored ones. */
const contentOf = (activity: WrittenActivity) => {
  const { activityName, activityContent, activityImgArr, peoples, price, zone, zoneId } = activity
  // Evens out differences that don't matter: null equals empty text, "20" equals 20, and a missing
  // price equals 0. A zone id replaces the address, so the list has eight entries with one and
  // nine without, and the two kinds never match. The text "null" counts as no zone id. A field
  // added to WrittenActivity has to be added here too, or activities that differ only in it are
  // taken for the same.
  return [
    activityName || '',
    activityContent || '',
    storedNames(activityImgArr.join()),
    Number(peoples),
    Number(price),
    parseServerTime(activity.startTime),
    parseServerTime(activity.endTime),
    ...(zoneId && zoneId !== 'null' ? [zoneId] : [zone?.address || '', zone?.detailAddress || '']),
  ]
}

/**
 * A stored activity has its place in `zoneInfo`, a written one in `zone`.
 */
const isSame = (own: Activity, activity: WrittenActivity) =>
  isSameJson(contentOf({ ...own, zone: own.zoneInfo }), contentOf(activity))

const newest: PageQuery = { currentPage: 1, numPerPage: 20 }

interface Publishing {
  unionsId?: string | null
  /** Loads the list in which to look for it after a lost response. */
  fetchPage?: (query: PageQuery) => Promise<ListPage<Activity>>
}

const publicationOf = (
  activity: WrittenActivity,
  { unionsId = null, fetchPage = fetchPublishedActivityPage }: Publishing = {},
): Findable<string> => ({
  what: ['activity', unionsId, contentOf(activity)],
  // Content alone isn't enough, since the user may have published the same activity before.
  // `isNew` judges by the creation time, and only the newest 20 are searched.
  find: async (isNew) =>
    (await fetchPage(newest)).list.find((own) => isNew(own.createTime) && isSame(own, activity))?.id,
})

const draftOf = (activity: WrittenActivity): Findable<string> => ({
  what: ['activity draft', contentOf(activity)],
  // Narrows the newest 20 drafts down by name and loads just those in full to compare them. If 2
  // of the 20 share the name, that takes 2 more requests instead of 20. One failing request makes
  // the whole search fail.
  async find(_, ask) {
    const { list } = await fetchActivityDrafts(newest)
    const named = list.filter(({ activityName }) => (activityName || '') === (activity.activityName || ''))
    const drafts = await Promise.all(named.map(({ id }) => ask(() => fetchActivityDraft(id ?? ''))))
    return drafts.find((own) => isSame(own, activity))?.id
  },
})

/** Returns null if the response contains no id. */
export async function publishActivity(activity: WrittenActivity, draft = '', publishing?: Publishing) {
  // The editor may not know of a draft whose saving got no response. Its id is looked up so that
  // publishing covers this draft too.
  const draftId = draft || (await findUnanswered(draftOf(activity)))
  const { what, find } = publicationOf(activity, publishing)
  return sendUnlessThere(what, {
    send: () => saveActivity(activity, draftId),
    async find(isNew, ask) {
      const id = await find(isNew, ask)
      // The server keeps a draft that was saved after the activity was published.
      if (id && draftId) await ask(() => deleteActivityDrafts(draftId)).catch(reportError)
      // Returned even if deleting the draft failed, because the activity itself is published.
      return id
    },
  }).finally(markActivitiesAndUnionsChanged)
}

/** Looks the activity up if it was published without a response. */
export const findPublished = (activity: WrittenActivity) => findUnanswered(publicationOf(activity))

export function keepActivityDraft(activity: WrittenActivity, id: string) {
  const { what, find } = draftOf(activity)
  // Passed on as a function, so that a new draft is created only if there is no id or the draft
  // with that id is gone.
  const create = () => sendUnlessThere<unknown>(what, { send: () => saveActivityDraft(activity), find })
  return id ? recreateIfGone(updateActivityDraft({ ...activity, id, draftId: id }), create) : create()
}
