import { expect, test, vi } from 'vitest'
import type { PickedMediaFile } from '@/media/picking/PickedMediaFile'
import { signInAs, useBackend } from '@/net/testBackend'
import { fetchUnionMemories } from '../../memories/unionMemories'
import { MemoryUpload } from './MemoryUpload'

const around = useBackend()
const save = '/v2/unionsMemory/batchSave'

/** A picked file whose upload fails the given number of times. */
function picked(name: string, { isVideo = false, failures = 0 } = {}) {
  const file = {
    isVideo,
    stored: null as object | null,
    resolve: async () => name,
    release: vi.fn(),
    compress: vi.fn(),
    upload: vi.fn(async () => {
      if (failures-- > 0) throw new Error('上传失败')
      file.stored = { imgUrl: name, coverUrl: isVideo ? `cover-${name}` : null }
    }),
  }
  return file as unknown as PickedMediaFile
}

function start(...files: PickedMediaFile[]) {
  // The organiser of union 3.
  signInAs('n1')
  const upload = new MemoryUpload('3')
  upload.add(files)
  return upload
}

const kept = async () => {
  const { list } = await fetchUnionMemories({ currentPage: 1, numPerPage: 20, query: { unionId: '3' } })
  return list.map(({ img, video }) => [img, video])
}

test('adds no memories before all files are uploaded, and continues after a failure', async () => {
  const upload = start(picked('1'), picked('2', { isVideo: true, failures: 1 }), picked('3'))
  const [first, second] = upload.files
  await expect(upload.run()).rejects.toThrow('上传失败')
  expect([upload.files.length, upload.step, await kept()]).toEqual([3, 'waiting', []])

  expect(await Promise.all([upload.run(), upload.run()])).toEqual([true, false])
  expect(first.upload).toHaveBeenCalledOnce()
  expect(second.compress).toHaveBeenCalled()
  expect(upload.files).toEqual([])
  expect(await around.backend.requests(save)).toHaveLength(1)
  expect(await kept()).toEqual([
    ['1', null],
    ['cover-2', '2'],
    ['3', null],
  ])
})

test('continues when a file is removed during its upload', async () => {
  const stuck = picked('1')
  stuck.upload = () =>
    new Promise((_, reject) => vi.mocked(stuck.release).mockImplementation(async () => reject()))
  const upload = start(stuck, picked('2'))
  const running = upload.run()
  upload.remove([upload.files[0]])
  expect(await running).toBe(true)
  expect(await kept()).toEqual([['2', null]])
})

test('adds each memory once after a lost response, along with files picked since', async () => {
  const upload = start(picked('1'), picked('2', { isVideo: true }))
  await around.backend.answer({ path: save, drop: 'answer' })
  await around.backend.answer({ path: '/v2/unionsDictionary/page', status: 500 })
  await expect(upload.run()).rejects.toThrow()
  upload.remove([upload.files[0]])
  upload.add([picked('3')])
  await around.backend.answer({ path: save, drop: 'answer' })
  expect(await upload.run()).toBe(true)
  expect((await kept()).map(([img]) => img)).toEqual(['1', 'cover-2', '3'])
})
