import { beforeEach, expect, test, vi } from 'vitest'
import { pages } from '@/framework/navigation/pageStack'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import { toasts } from '@/framework/overlays/testToasts'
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
  const editor = attachToPage(new CourseCreateController(), id ? { id } : {}, '/courseCreate')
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

test('publishes the activity and returns to the home page', async () => {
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
  expect([pages.current?.path, toasts.at(-1)]).toEqual(['/', '发布成功'])
})

test('restores a draft and updates it', async () => {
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

test('restores a place without a name or an address', async () => {
  const nameless = LocationInfo.make({ ...place, name: '', address: '' })
  Object.assign(editor.form, { place: nameless })
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  expect((await open(id!)).form.place).toEqual(nameless)
})

test('restores a draft without times and people', async () => {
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

test('keeps the entries after a failure, a reload and an invalid price', async () => {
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
  expect(toasts.at(-1)).toBe('请输入金额')
  expect(await around.backend.requests(savePath)).toHaveLength(1)
})

const firstPage = { currentPage: 1, numPerPage: 20 }
const draftPath = '/v2/activity/draft/save'
const lose = (path: string) => around.backend.answer({ path, drop: 'answer' })
/** The request arrives, but its response is lost and looking it up fails as well. */
async function loseUnseen(path: string) {
  await lose(path)
  const list = path === savePath ? '/v2/activity/page' : '/v2/activity/draft/page'
  await around.backend.answer({ path: list, status: 500 })
}
const names = async (fetchPage: typeof fetchPublishedActivityPage) =>
  (await fetchPage(firstPage)).list.map(({ activityName }) => activityName)
const stored = async () => [await names(fetchPublishedActivityPage), await names(fetchActivityDrafts)]

test('finds a sent activity or draft after a lost response', async () => {
  Object.assign(editor.form, { place })
  const another = await open()
  Object.assign(another, { title: '包馄饨', media: editor.media })
  await lose(savePath)
  await editor.publish()
  expect([editor.page.isOpen, another.page.isOpen, toasts.at(-1)]).toEqual([false, true, '发布成功'])

  await lose(draftPath)
  await attachToPage(another, {}, '/courseCreate').saveDraft()
  expect(toasts.at(-1)).toBe('保存成功')
  expect(await stored()).toEqual([['包饺子'], ['包馄饨']])
})

test.each([
  ['做灯笼', '做灯笼', ['做灯笼']],
  ['做风筝', '放风筝', ['放风筝', '做风筝']],
])(
  'after “%s” without a response or a lookup, publishing “%s” results in %j',
  async (title, next, expected) => {
    editor.title = title
    await loseUnseen(savePath)
    await expect(editor.publish()).rejects.toThrow()
    editor.title = next
    await editor.publish()
    expect(await stored()).toEqual([expected, []])
  },
)

test('publishes a draft that was saved without a response', async () => {
  await loseUnseen(draftPath)
  await expect(editor.saveDraft()).rejects.toThrow()
  await editor.publish()
  expect(await stored()).toEqual([['包饺子'], []])
})

test.each([
  ['写春联', '写春联', '发布成功', []],
  ['剪窗花', '贴窗花', '保存成功', ['贴窗花']],
])(
  'after the draft “%s” was published without a response, saving it as “%s” shows %s',
  async (title, next, toast, drafts) => {
    editor.title = title
    await editor.saveDraft()
    const [{ id }] = (await fetchActivityDrafts({})).list
    const again = await open(id!)
    await loseUnseen(savePath)
    await expect(again.publish()).rejects.toThrow()
    again.title = next
    await again.saveDraft()
    expect(toasts.at(-1)).toBe(toast)
    expect(await stored()).toEqual([[title], drafts])
  },
)

test('deletes a draft if its activity turns out to be published already', async () => {
  editor.title = '看电影'
  await loseUnseen(savePath)
  await expect(editor.publish()).rejects.toThrow()
  await around.backend.answer({ path: '/v2/activity/page', status: 500 })
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  await (await open(id!)).publish()
  expect(await stored()).toEqual([['看电影'], []])
})

test('doesn’t overwrite a draft that failed to load', async () => {
  await editor.saveDraft()
  const [{ id }] = (await fetchActivityDrafts({})).list
  await around.backend.answer({ path: '/v2/activity/draft/detail', status: 500 })
  const again = await open(id!)
  await again.saveDraft()
  expect(await around.backend.requests('/v2/activity/draft/update')).toEqual([])
})
