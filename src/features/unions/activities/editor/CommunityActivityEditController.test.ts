/*
 * Tests the activity editor against the test backend, from opening the page to the request body
 * that is sent. The cases cover an empty form, an edit of a stored activity, an activity that
 * failed to load, and a response that is lost after publishing. The period picker is mocked, so
 * times come from the loaded activity or are set directly in the entries.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { EditorPicture } from '@/media/grids/EditorPicture'
import { toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { LocationInfo } from '@/shared/locationInfo'
import { CommunityActivityEditController } from './CommunityActivityEditController'

vi.mock('./pickPeriod', () => ({ pickPeriod: vi.fn() }))
const around = useBackend()
useTestPages('/communityActivityEdit')

const [savePath, updatePath] = ['/v2/activity/save', '/v2/activity/update']
/**
 * Leaves out the id key entirely for a new activity, because the editor decides by the key's
 * presence and not by its value.
 */
const open = (id?: string) =>
  openController(CommunityActivityEditController, '/communityActivityEdit', {
    arguments: { unionsId: '1', ...(id && { id }) },
  })
const sent = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)
const emptyPlace = { lon: '', lat: '', name: '', address: '', detailAddress: '' }

// The current community is 1 by default. A test that needs to tell it from the union's community
// chooses another one.
beforeEach(async () => {
  signInAs('13900000000')
  await currentCommunity.choose('1')
})

test('leaves the validation of an empty form to the server', async () => {
  const { controller: editor } = await open()
  // The message comes from the rejected request, which shows that an empty price passes the
  // editor's own check and is sent as "0".
  await expect(editor.save()).rejects.toThrow('请填写活动标题')
  expect(await sent(savePath)).toEqual([
    {
      activityContent: '',
      activityImgArr: [],
      activityName: '',
      peoples: '',
      price: '0',
      startTime: '',
      endTime: '',
      zone: emptyPlace,
      businessType: 3,
      unionsId: '1',
      communityIds: ['1'],
    },
  ])
  expect(editor.page.isOpen).toBe(true)
})

test('changes only the edited fields of an activity', async () => {
  // Differs from the community of union 1, so the expected communityIds of ['1'] prove that the
  // union's community is used.
  await currentCommunity.choose('2')
  const { controller: editor, closed } = await open('u1')
  expect([editor.hasChanges, editor.entries.price, editor.entries.people]).toEqual([false, '20.0', '16'])
  // The leading zero disappears in the request, which carries the number 8.
  editor.entries.people = '08'
  editor.describePlace('三号场')
  expect(editor.hasChanges).toBe(true)
  // Loading again must not replace the edited entries, or the request below would lack the new
  // number of people and the place description.
  await editor.loadAndMarkCompleted()
  await editor.save()
  expect(await closed).toBe(true)
  const [body] = await sent(updatePath)
  expect(body).toMatchObject({ id: 'u1', unionsId: '1', communityIds: ['1'], peoples: 8, price: 20 })
  expect(body.zone).toMatchObject({ name: '中心广场', detailAddress: '三号场' })
  expect(body.activityImgArr).toHaveLength(3)
  // Times are sent in seconds, so two hours are 7200.
  expect((body.endTime as number) - (body.startTime as number)).toBe(2 * 60 * 60)
})

test('doesn’t overwrite an activity that failed to load', async () => {
  // An answer without the activity's data makes the load fail. Saving must then send nothing, and
  // leaving must need no confirmation.
  await around.backend.answer({ path: '/v2/activity/info', body: { code: 200, data: {} } })
  const { controller: editor } = await open('u1')
  await editor.save()
  expect([await sent(updatePath), await editor.confirmUnsavedExit()]).toEqual([[], true])
})

test('rejects an invalid price, and publishes once after a lost response', async () => {
  const { controller: editor, closed } = await open()
  Object.assign(editor.entries, {
    title: '新年练球',
    pictures: [EditorPicture.stored('https://example.com/1.jpg')],
    start: new Date(2027, 0, 9, 19),
    end: new Date(2027, 0, 9, 21),
    place: LocationInfo.make({ address: '滨江路1号' }),
    price: '1,5',
    people: '12',
  })
  // "1,5" isn't a number, so saving stops with a toast before any request.
  await editor.save()
  expect([toasts.at(-1), await sent(savePath)]).toEqual(['请输入金额', []])

  editor.entries.price = '1.50'
  // The request reaches the backend but its answer is dropped. The editor must still close as
  // successful, with a single save request recorded.
  await around.backend.answer({ path: savePath, drop: 'answer' })
  await editor.save()
  expect(await closed).toBe(true)
  expect(await sent(savePath)).toMatchObject([{ price: 1.5 }])
})
