import { beforeEach, expect, test } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { NamedZone } from '@/features/booking/list/venueRequests'
import { toasts } from '@/framework/overlays/testToasts'
import { useBackend } from '@/net/testBackend'
import { LocationInfo } from '@/shared/locationInfo'
import { fetchPublishedActivityPage } from '../activityRequests'
import { PublishWizardController } from './PublishWizardController'
import { Step } from './wizardSteps'

const around = useBackend()
useTestPages('/customPublishCourse', '/courseDetail')
const savePath = '/v2/activity/save'
const [two, four] = [new Date(2027, 0, 2, 14), new Date(2027, 0, 2, 16)]

let wizard: PublishWizardController
beforeEach(async () => {
  wizard = attachToPage(new PublishWizardController(), { type: 'template' }, '/customPublishCourse')
  await wizard.loadAndMarkCompleted()
})

test('fills in a template and opens each step once the previous one is complete', async () => {
  wizard.useTemplate(wizard.template!)
  expect([wizard.step, wizard.entries.title]).toEqual([Step.pictures, '这个月的寿星们，一起过生日吧'])
  await wizard.next()
  await wizard.next()
  expect(wizard.step).toBe(Step.placeAndTime)

  wizard.setTime({ start: two })
  expect(toasts.at(-1)).toBe('请选择活动场地')
  wizard.entries.place = LocationInfo.make({ address: '滨江路8号' })
  await wizard.next()
  expect([wizard.step, toasts.at(-1)]).toEqual([Step.placeAndTime, '请选择结束时间'])
  wizard.setTime({ end: two })
  expect(toasts.at(-1)).toBe('开始时间不能超过或等于结束时间')
  wizard.setTime({ end: four })
  await wizard.next()
  expect(wizard.step).toBe(Step.priceAndPeople)

  await wizard.next()
  Object.assign(wizard.entries, { price: '.', people: '8' })
  await wizard.next()
  expect(toasts.at(-1)).toBe('请输入金额')
  expect(await around.backend.requests(savePath)).toEqual([])
})

test('starts with empty entries if the template fails to load', async () => {
  await around.backend.answer({ path: '/v2/activity/template', status: 500 })
  const other = attachToPage(new PublishWizardController(), { type: 'template' }, '/customPublishCourse')
  await other.loadAndMarkCompleted()
  await other.next()
  expect([other.loadingStatus, other.step]).toEqual([QVLoadingStatus.completed, Step.pictures])
})

test('publishes the activity even if the response contains no id', async () => {
  wizard.useTemplate(wizard.template!)
  const venue = NamedZone.make({ id: '3', name: '会议室' })
  Object.assign(wizard.entries, { venue, start: two, end: four, price: '12,50', people: '8.9' })
  await around.backend.answer({ path: savePath, body: { code: 200, data: null } })
  await wizard.submitActivity()
  expect((await around.backend.requests(savePath))[0].body).toEqual({
    activityName: wizard.entries.title,
    zoneId: '3',
    zone: null,
    peoples: 8,
    price: 12.5,
    startTime: String(two.getTime()),
    endTime: String(four.getTime()),
    activityImgArr: ['picture/750x500-template-1', 'picture/750x500-template-2'],
    activityContent: wizard.entries.description,
  })
  expect(pages.routes.at(-1)!.view.kind).toBe('overlay')
})

test('finds the published activity after a lost response', async () => {
  wizard.useTemplate(wizard.template!)
  const place = LocationInfo.make({ address: '滨江路8号' })
  Object.assign(wizard.entries, { place, start: two, end: four, price: '10', people: '8' })
  await around.backend.answer({ path: savePath, drop: 'answer' })
  await wizard.submitActivity()
  const { list } = await fetchPublishedActivityPage({ currentPage: 1, numPerPage: 20 })
  expect(list).toHaveLength(1)
  expect(pages.routes.at(-1)!.view.props).toMatchObject({ id: list[0].id })
})
