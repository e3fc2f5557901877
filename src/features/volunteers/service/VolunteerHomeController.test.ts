import { expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { overlay } from '@/framework/overlays/overlay'
import { useBackend } from '@/net/testBackend'
import { VolunteerHomeController } from './VolunteerHomeController'

const around = useBackend()
useTestPages('/volunteerHome', '/customPublishCourse')
const service = '/v2/volunteer/participation/business'

const openHome = async () => (await openController(VolunteerHomeController, '/volunteerHome')).controller

test('the hours and the way to organise something don’t depend on the participations', async () => {
  await around.backend.answer({ path: `${service}/page`, status: 500 })
  const home = await openHome()
  await vi.waitFor(() => expect(home.hours).toBeGreaterThan(0))
  home.organise()
  expect([home.loadingStatus, pages.current?.path]).toEqual(['failed', '/customPublishCourse'])
})

test('the latest three participations show, also where nobody knows the hours', async () => {
  await around.backend.answer({ path: `${service}/getTotalDuration`, status: 500 })
  const home = await openHome()
  home.organise()
  expect([home.participations.length, home.hours, overlay.shown?.text]).toEqual([3, null, '暂未开放'])
})
