import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { send } from './uploadRequest'

class FakeRequest {
  static all: FakeRequest[] = []
  upload = { onprogress: (_event: { loaded: number; total: number }) => {} }
  onloadend = () => {}
  status = 0
  response: unknown = null
  open() {}
  send() {
    FakeRequest.all.push(this)
  }
  abort() {
    this.onloadend()
  }
}

beforeEach(() => {
  FakeRequest.all = []
  vi.useFakeTimers()
  vi.stubGlobal('XMLHttpRequest', FakeRequest)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('continues a slow upload while it makes progress, and restarts one that stalls', async () => {
  const sending = send({ method: 'POST', address: '/' })
  const [first] = FakeRequest.all
  for (let loaded = 1; loaded <= 5; loaded++) {
    await vi.advanceTimersByTimeAsync(100_000)
    first.upload.onprogress({ loaded, total: 5 })
  }
  expect(FakeRequest.all).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(121_000)
  expect(FakeRequest.all).toHaveLength(2)
  const [, second] = FakeRequest.all
  Object.assign(second, { status: 200, response: 'stored' }).onloadend()
  expect(await sending).toBe('stored')
  expect(vi.getTimerCount()).toBe(0)
})
