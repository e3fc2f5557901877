import { pagedData, type PageQuery } from '@/data/paging'
import { apiPost } from '@/net/apiClient'
import { Activity } from '@/shared/activities/activityRecords'

export const fetchActivityDrafts = (query: Partial<PageQuery>) =>
  apiPost('/v2/activity/draft/page', { data: query, read: pagedData(Activity) })

export const fetchActivityDraft = (id: string) =>
  apiPost('/v2/activity/draft/detail', { data: { id }, read: Activity })

export const saveActivityDraft = (body: object) => apiPost('/v2/activity/draft/save', { data: body })
export const updateActivityDraft = (body: object) => apiPost('/v2/activity/draft/update', { data: body })

export const deleteActivityDrafts = (id: string | null) =>
  apiPost('/v2/activity/draft/delete', {
    data: { ids: [id] },
    removes: true,
    showLoading: true,
    read: (isDeleted) => isDeleted === true,
  })
