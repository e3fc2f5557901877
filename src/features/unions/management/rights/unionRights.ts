/*
 * Reads the rights of a union and replaces them as a whole list, so a right missing from an update
 * is lost.
 */
import { list } from '@/data/records'
import { markActivitiesAndUnionsChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { UnionEquity } from '../../unionRecords'

const path = '/v2/unionsEquity'

/** Throws on an unreadable right, because saving the others would delete it. */
export const fetchUnionRights = (unionId: string) =>
  apiPost(`${path}/list`, { data: { union_id: unionId }, read: list(UnionEquity).read })

/**
 * Marks the data as changed after a failure too, because the request may have arrived; the failure
 * still reaches the caller.
 */
export const updateUnionRights = (unionId: string, unionsEquityList: UnionEquity[]) =>
  apiPost(`${path}/update`, { data: { id: unionId, unionsEquityList }, repeatable: true }).finally(
    markActivitiesAndUnionsChanged,
  )
