import { beforeEach, expect, test } from 'vitest'
import { upload } from './upload'

const host = '/api/qiniu'
const parts = '/qiniu/buckets/media/objects/~/uploads'
let token: string

beforeEach(async () => {
  const answer = await fetch('/api/v2/qiniu/upToken', { headers: { uToken: 'token-13800000000-0' } })
  token = (await answer.json()).data
})

const answerOfStorage = (answer: object) =>
  fetch('/_test/answer', { method: 'POST', body: JSON.stringify(answer) })

test('a large file goes in parts, and a part that breaks off goes again', async () => {
  const bytes = new Uint8Array(9 * 1024 * 1024).map((_, at) => at >> 16)
  const fractions: number[] = []
  await answerOfStorage({ path: parts, status: 503 })
  await answerOfStorage({ path: parts, drop: true })
  const { imgUrl } = await upload.put(new File([bytes], 'video.mp4', { type: 'video/mp4' }), {
    host,
    token,
    onProgress: (fraction) => fractions.push(fraction),
  })
  expect(fractions.at(-1)).toBe(1)

  const stored = await fetch(imgUrl as string)
  expect(stored.headers.get('Content-Type')).toBe('video/mp4')
  const arrived = new Uint8Array(await stored.arrayBuffer())
  expect(arrived.length).toBe(bytes.length)
  expect(arrived.every((byte, at) => byte === bytes[at])).toBe(true)
  const piece = await fetch(imgUrl as string, { headers: { Range: 'bytes=65530-65539' } })
  expect([...new Uint8Array(await piece.arrayBuffer())]).toEqual([0, 0, 0, 0, 0, 0, 1, 1, 1, 1])
})

test('what the storage refuses isn’t sent again, and what is cancelled ends at once', async () => {
  // Small files go another way, to which other tests set answers meanwhile.
  const file = new File([new Uint8Array(5 * 1024 * 1024)], 'a')
  const forged = token.replace(/^[^:]*/, 'forged')
  await expect(upload.put(file, { host, token: forged })).rejects.toThrow('401')
  const cancelling = new AbortController()
  await answerOfStorage({ path: parts, delay: 5000 })
  const uploading = upload.put(file, { host, token, signal: cancelling.signal })
  setTimeout(() => cancelling.abort(), 100)
  await expect(uploading).rejects.toThrow('aborted')
})
