/*
 * Runs one backend for the tests of a file and resets it before each test, with the clock back at
 * the same Wednesday morning. The returned function binds a user and an optional key, then sends
 * requests and unwraps their data.
 */
import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest'
import { startBackend } from './server.ts'

const wednesdayMorning = () => new Date(2027, 0, 6, 10)

/** Time stands still unless a test moves it. Returns a function that sends requests as a user. */
export function useSampleWorld() {
  let backend: Awaited<ReturnType<typeof startBackend>>
  beforeAll(async () => void (backend = await startBackend()))
  beforeEach(async () => {
    // Fakes just these timers and leaves the others real. Real time returns after each test.
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: wednesdayMorning() })
    await backend.reset()
  })
  afterEach(() => void vi.useRealTimers())
  afterAll(() => backend.close())

  return (userId: string, secretKey = '') =>
    async (path: string, body?: object) => {
      // A body, even an empty object, makes it a POST.
      const response = await fetch(backend.url + path, {
        method: body ? 'POST' : 'GET',
        headers: { utoken: `token-${userId}-0`, secretkey: secretKey },
        body: body && JSON.stringify(body),
      })
      const { code, message, data } = await response.json()
      if (code !== 200) throw new Error(message)
      return data
    }
}

export type Ask = ReturnType<ReturnType<typeof useSampleWorld>>
