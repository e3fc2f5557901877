import type { ReplayFrameEvent } from '@sentry/browser'
import { expect, test, vi } from 'vitest'
import { crash, privateLine, withoutQuery, withoutSecrets } from './crash'

const sentry = { init: vi.fn(), replayIntegration: vi.fn(), captureException: vi.fn(), setUser: vi.fn() }
vi.mock('@sentry/browser', () => sentry)

test('removes query strings and private log lines from crash reports', () => {
  expect(withoutSecrets({ message: `${privateLine}{"phone":"13800000000"}` })).toBeNull()
  expect(withoutSecrets({ data: { url: '/check?token=secret', status_code: 200 } })).toEqual({
    data: { url: '/check', status_code: 200 },
  })
  const payload = {
    op: 'navigation.navigate',
    description: '/?link=secret',
    startTimestamp: 0,
    endTimestamp: 1,
  }
  const pageLoad = { data: { tag: 'performanceSpan', payload } } as ReplayFrameEvent
  expect(withoutQuery(pageLoad).data.payload).toMatchObject({ description: '/' })
})

test('reports errors that occurred before the service had loaded', async () => {
  vi.stubGlobal('history', { replaceState: () => {} })
  vi.stubGlobal('location', { pathname: '/' })
  crash.setUser('1', '小林')
  crash.report('early')
  await crash.start({
    dsn: 'https://key@example.com/1',
    environment: 'PROD',
    replays: { all: 0, withError: 1 },
  })
  crash.report('late')
  expect(sentry.captureException.mock.calls).toEqual([['early'], ['late']])
  expect(sentry.setUser).toHaveBeenCalledWith({ id: '1', username: '小林' })
})
