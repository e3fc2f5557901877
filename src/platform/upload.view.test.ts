import { beforeEach, expect, test } from 'vitest'
import { upload } from './upload'

const host = '/api/qiniu'
const parts = '/qiniu/buckets/media/objects/~/uploads'
let token: string

beforeEach(async () => {
  const response = await fetch('/api/v2/qiniu/upToken', { headers: { uToken: 'token-13800000000-0' } })
  token = (await response.json()).data
})

const scriptResponse = (response: object) =>
  fetch('/_test/answer', { method: 'POST', body: JSON.stringify(response) })

test('uploads a large file in parts and retries a failed part', async () => {
  const bytes = new Uint8Array(9 * 1024 * 1024).map((_, at) => at >> 16)
  const fractions: number[] = []
  await scriptResponse({ path: parts, status: 503 })
  await scriptResponse({ path: parts, drop: true })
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

test('doesn’t retry a refused upload, and stops a cancelled one at once', async () => {
  // Large enough for parts: other tests script the responses for small files at the same time.
  const file = new File([new Uint8Array(5 * 1024 * 1024)], 'a')
  const forged = token.replace(/^[^:]*/, 'forged')
  await expect(upload.put(file, { host, token: forged })).rejects.toThrow('401')
  const cancelling = new AbortController()
  await scriptResponse({ path: parts, delay: 5000 })
  const uploading = upload.put(file, { host, token, signal: cancelling.signal })
  setTimeout(() => cancelling.abort(), 100)
  await expect(uploading).rejects.toThrow('aborted')
})
