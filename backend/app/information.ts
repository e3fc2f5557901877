/*
 * Looks up one sample notice by its id and answers null when none matches.
 */
import { sampleNotices } from '../community/notices.ts'
import type { Routes } from '../routes.ts'

export const informationRoutes: Routes = {
  'POST /v1/information/getById': ({ body }) => sampleNotices().find(({ id }) => id === body.id) ?? null,
}
