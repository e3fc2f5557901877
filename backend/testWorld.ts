import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest'
import { startBackend } from './server.ts'

const wednesdayMorning = () => new Date(2027, 0, 6, 10)

/**
 * A back end of its own for the tests of a file, with a new sample world for each test. It is a Wednesday morning, and
 * time passes only when a test says so. Gives how a user asks: without a body to read, refusals as errors.
 */
export function useSampleWorld() {
  let backend: Awaited<ReturnType<typeof startBackend>>
  beforeAll(async () => void (backend = await startBackend()))
  beforeEach(async () => {
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: wednesdayMorning() })
    await backend.reset()
  })
  afterEach(() => void vi.useRealTimers())
  afterAll(() => backend.close())

  return (userId: string, secretKey = '') =>
    async (path: string, body?: object) => {
      const answer = await fetch(backend.url + path, {
        method: body ? 'POST' : 'GET',
        headers: { utoken: `token-${userId}-0`, secretkey: secretKey },
        body: body && JSON.stringify(body),
      })
      const { code, message, data } = await answer.json()
      if (code !== 200) throw new Error(message)
      return data
    }
}

export type Ask = ReturnType<ReturnType<typeof useSampleWorld>>
