import { expect, test, vi } from 'vitest'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { showMediaSourceSheet } from '@/media/picking/pickMedia'
import { signInAs, useBackend } from '@/net/testBackend'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { fetchCreatedUnions, fetchUnionDetail } from '../../unionRequests'
import { UnionRightsEditController } from '../rights/UnionRightsEditController'
import { UnionBasicInfoEditController } from './UnionBasicInfoEditController'
import { UnionCreateController } from './UnionCreateController'

vi.mock('@/media/picking/pickMedia', () => ({ showMediaSourceSheet: vi.fn() }))

const around = useBackend()
useTestPages('/unionsList')
const [save, update, detail] = ['/v2/unions/save', '/v2/unions/update', '/v2/unions/detail']

const bodies = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

/** Opens the form as a link does, before any community was chosen. */
async function openNew() {
  await currentCommunity.choose('')
  const form = attachToPage(new UnionCreateController(), {}, '/unionsCreate')
  await form.loadAndMarkCompleted()
  return form
}

test('sends a new union without its incomplete rights', async () => {
  const form = await openNew()
  const { rights } = form.entries
  Object.assign(form.entries, { name: '桥牌社', description: '每周二' })
  Object.assign(rights.rows[0], { name: '热茶', description: '管够' })
  rights.add()
  rights.rows[1].name = '没写完'
  await form.save()
  expect(await bodies(save)).toEqual([
    {
      name: '桥牌社',
      communityId: '1',
      description: '每周二',
      icon: null,
      licenseImg: null,
      unionsEquityList: [{ name: '热茶', description: '管够', id: null, img: null, unionId: null }],
    },
  ])
  expect(await form.page.result).toBe(true)
})

test('founds a union once after a lost response, and a renamed one in addition', async () => {
  const form = await openNew()
  form.entries.name = '桥牌社'
  await around.backend.answer({ path: save, drop: 'answer' })
  await form.save()
  expect(form.page.isOpen).toBe(false)

  const another = await openNew()
  another.entries.name = '围棋社'
  await around.backend.answer({ path: save, drop: 'answer' })
  await around.backend.answer({ path: '/v2/unions/page', status: 500 })
  await expect(another.save()).rejects.toThrow()
  another.entries.name = '象棋社'
  await another.save()
  const founded = await fetchCreatedUnions('1', '13800000000')
  expect(founded.map(({ name }) => name)).toEqual(['桥牌社', '围棋社', '象棋社'])
})

test('asks before leaving only if there are unsaved entries', async () => {
  const form = await openNew()
  form.entries.rights.add()
  expect(form.hasChanges).toBe(false)
  form.entries.rights.rows[1].name = '热茶'
  expect(form.hasChanges).toBe(true)
  void form.page.leave()
  expect(pages.routes.at(-1)!.view.props).toMatchObject({ message: '内容未保存，确定要退出吗？' })
})

test('keeps rights, licence and picture when the texts are edited', async () => {
  signInAs('13900000000')
  const form = attachToPage(new UnionBasicInfoEditController(), { unionId: '1' }, '/unionsBasicInfoEdit')
  const before = await fetchUnionDetail('1')
  await form.loadAndMarkCompleted()
  form.entries.description = '周日也打'
  await form.loadAndMarkCompleted()
  await form.save()
  expect(await fetchUnionDetail('1')).toEqual({ ...before, description: '周日也打' })
})

test('restores the former licence after a failed upload, and doesn’t save the union', async () => {
  signInAs('13900000000')
  const form = attachToPage(new UnionCreateController(), { id: '1' }, '/unionsCreate')
  await form.loadAndMarkCompleted()
  const { licence: former } = form.entries
  let fail = () => {}
  const uploading = new Promise((_, reject) => (fail = () => reject(new Error('上传失败'))))
  const file = { upload: () => uploading, release: async () => {} } as unknown as PickedMediaFile
  vi.mocked(showMediaSourceSheet).mockResolvedValue([file])

  const picking = form.pickLicence()
  await expect.poll(() => form.entries.licence[0].file).toBeTruthy()
  const saving = form.save()
  fail()
  await expect(saving).rejects.toThrow('上传失败')
  await picking
  expect(form.entries.licence).toEqual(former)
  expect(await bodies(update)).toEqual([])

  await form.save()
  expect((await bodies(update))[0]).toMatchObject({ licenseImg: former[0].pictureUrl })
})

test.each([
  ['texts', UnionBasicInfoEditController, detail, update],
  ['texts of no union', UnionBasicInfoEditController, '', save],
  ['rights', UnionRightsEditController, '/v2/unionsEquity/list', '/v2/unionsEquity/update'],
])('doesn’t overwrite %s that failed to load', async (_what, Controller, asked, sent) => {
  if (asked) await around.backend.answer({ path: asked, status: 500 })
  const form = attachToPage(new Controller(), asked ? { unionId: '1' } : {}, '/form')
  await form.loadAndMarkCompleted()
  await form.save()
  expect(await bodies(sent)).toEqual([])
  await form.page.leave()
  expect(form.page.isOpen).toBe(false)
})
