import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { VolunteerHomeController } from './VolunteerHomeController'

const around = useBackend()
useTestPages('/volunteerHome', '/customPublishCourse')
const service = '/v2/volunteer/participation/business'

const openHome = async () => (await openController(VolunteerHomeController, '/volunteerHome')).controller

test('shows the hours and opens the organising page even if the participations fail to load', async () => {
  await around.backend.answer({ path: `${service}/page`, status: 500 })
  const home = await openHome()
  await expect.poll(() => home.hours).toBeGreaterThan(0)
  home.organise()
  expect([home.loadingStatus, pages.current?.path]).toEqual(['failed', '/customPublishCourse'])
})

test('shows the latest three participations even if the hours fail to load', async () => {
  await around.backend.answer({ path: `${service}/getTotalDuration`, status: 500 })
  const home = await openHome()
  home.organise()
  expect([home.participations.length, home.hours, toasts.at(-1)]).toEqual([3, null, '暂未开放'])
})
