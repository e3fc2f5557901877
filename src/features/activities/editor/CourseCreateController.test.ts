import { beforeEach, expect, test, vi } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { answerQuestion, standOnPage, useTestPages } from '@/framework/controllers/testPages'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import { overlay } from '@/framework/overlays/overlay'
import { useBackend } from '@/net/testBackend'
import { NamedZone } from '@/features/booking/list/venueRequests'
import { LocationInfo } from '@/shared/locationInfo'
import { fetchActivityDrafts } from '../drafts/activityDrafts'
import { fetchPublishedActivityPage } from '../activityRequests'
import { CourseCreateController } from './CourseCreateController'

vi.mock('@/framework/forms/closeKeyboard')
const around = useBackend()
useTestPages('/courseCreate')
const savePath = '/v2/activity/save'

async function open(id?: string) {
  const editor = standOnPage(new CourseCreateController(), id ? { id } : {}, '/courseCreate')
  await editor.loadAndMarkCompleted()
  return editor
}
const sent = async (path: string) => (await around.backend.requests(path)).at(-1)!.body
const place = LocationInfo.make({
  name: '码头',
  address: '滨江路8号',
  lat: '23.1',
  lon: '113.3',
  detailAddress: '二楼',
})
const emptyPlace = { lon: '', lat: '', name: '', address: '', detailAddress: '' }

let editor: CourseCreateController
beforeEach(async () => {
  editor = await open()
  editor.title = '包饺子'
  editor.media = [new RemoteMediaItem('https://example.com/1.jpg')]
  Object.assign(editor.form, {
    price: '19,9',
    people: '8',
    start: new Date(2027, 0, 2, 14),
    end: new Date(2027, 0, 2, 16),
  })
  editor.content.text = '一起来\n#手作'
})

test('an activity is published as it was written, and the home follows', async () => {
  Object.assign(editor.form, { place })
  await editor.publish()
  expect(await sent(savePath)).toEqual({
    activityContent: '一起来\n#手作',
    activityImgArr: ['https://example.com/1.jpg'],
    activityName: '包饺子',
    peoples: 8,
    price: 19.9,
    startTime: String(new Date(2027, 0, 2, 14).getTime() / 1000),
    endTime: String(new Date(2027, 0, 2, 16).getTime() / 1000),
    zone: { lon: '113.3', lat: '23.1', name: '码头', address: '滨江路8号', detailAddress: '二楼' },
    zoneId: null,
  })
  expect([pages.current?.path, overlay.shown?.text]).toEqual(['/', '发布成功'])
})

test('a draft comes back as it was left, and is updated', async () => {
  Object.assign(editor.form, { place })
  await editor.saveDraft()
  expect(editor.page.isOpen).toBe(false)
  const [{ id }] = (await fetchActivityDrafts({})).list

  const again = await open(id!)
  expect([again.entries, again.time]).toEqual([{ ...editor.entries, price: '19.9' }, editor.time])
  again.selectBookedVenue(NamedZone.make({ id: '3', name: '会议室' }))
  await again.saveDraft()
  expect(await sent('/v2/activity/draft/update')).toMatchObject({
    id,
    draftId: id,
    zone: emptyPlace,
    zoneId: '3',
  })
})

test('a place without a name or an address stays one', async () => {
  const nameless = LocationInfo.make({ ...place, name: '', address: '' })
  Object.assign(editor.form, { place: nameless })
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  expect((await open(id!)).form.place).toEqual(nameless)
})

test('a draft without times and people stays without them', async () => {
  const empty = await open()
  await empty.saveDraft()
  expect(await sent('/v2/activity/draft/save')).toEqual({
    activityContent: '',
    activityImgArr: [],
    activityName: '',
    peoples: '',
    price: '0',
    startTime: null,
    endTime: null,
    zone: emptyPlace,
    zoneId: null,
  })
  const [{ id }] = (await fetchActivityDrafts({})).list
  const again = await open(id!)
  expect([again.time, again.form.people, again.location]).toEqual(['', '', ''])
})

test('nothing is lost when publishing fails, the user signs in again or a price can’t be read', async () => {
  const written = JSON.stringify(editor.entries)
  await around.backend.answer({ path: savePath, body: { code: 500, message: '服务器忙' } })
  await expect(editor.publish()).rejects.toThrow('服务器忙')
  await editor.loadAndMarkCompleted()
  expect([JSON.stringify(editor.entries), editor.page.isOpen, editor.hasChanges]).toEqual([
    written,
    true,
    true,
  ])

  editor.form.price = '.'
  await editor.publish()
  expect(overlay.shown?.text).toBe('请输入金额')
  expect(await around.backend.requests(savePath)).toHaveLength(1)
})

const firstPage = { currentPage: 1, numPerPage: 20 }
const lose = (path: string) => around.backend.answer({ path, drop: 'answer' })

const published = async () =>
  (await fetchPublishedActivityPage(firstPage)).list.map(({ activityName, price }) => [activityName, price])

test('what was published without an answer, and then again as it was, is out once', async () => {
  Object.assign(editor.form, { place })
  await lose(savePath)
  await expect(editor.publish()).rejects.toThrow()
  await editor.publish()
  expect(await published()).toEqual([['包饺子', 19.9]])
})

test.each([
  ['修改原来的', [['包馄饨', 100]]],
  [
    '另外添加',
    [
      ['包馄饨', 100],
      ['包饺子', 19.9],
    ],
  ],
])('%s: the person says what becomes of an activity that had arrived unseen', async (answer, expected) => {
  await lose(savePath)
  await expect(editor.publish()).rejects.toThrow()
  const another = await open()
  Object.assign(another, { title: '包馄饨' })
  Object.assign(another.form, { ...editor.form, price: '100' })
  await lose('/v2/activity/draft/save')
  await expect(another.saveDraft()).rejects.toThrow()
  const publishing = another.publish()
  expect(await answerQuestion(answer)).toBe('“包饺子”（¥19.9）刚才已经发布')
  await publishing
  expect(await published()).toEqual(expected)
  // The draft, whose answer was lost too, isn't there to be published again.
  expect((await fetchActivityDrafts({})).list).toEqual([])
})

test('a draft whose answer was lost is there once, as it was written last', async () => {
  await lose('/v2/activity/draft/save')
  await expect(editor.saveDraft()).rejects.toThrow()
  editor.title = '包馄饨'
  await Promise.all([editor.saveDraft(), answerQuestion('修改原来的')])
  const drafts = (await fetchActivityDrafts({})).list
  expect(drafts.map(({ activityName }) => activityName)).toEqual(['包馄饨'])
})

test('what was published without an answer and then kept as a draft is out once, and no draft any more', async () => {
  await lose(savePath)
  await expect(editor.publish()).rejects.toThrow()
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  await (await open(id!)).publish()
  expect([
    (await fetchPublishedActivityPage(firstPage)).list,
    (await fetchActivityDrafts({})).list,
  ]).toMatchObject([{ length: 1 }, { length: 0 }])
})

test('a draft that hasn’t come can’t be saved over', async () => {
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  await around.backend.answer({ path: '/v2/activity/draft/detail', status: 500 })
  const again = await open(id!)
  await again.saveDraft()
  expect(await around.backend.requests('/v2/activity/draft/update')).toEqual([])
})
