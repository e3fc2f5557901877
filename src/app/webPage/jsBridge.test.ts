/*
 * Follows messages through `handlePageMessage`, from the encoded request to the script that
 * answers it. `call` plays the page: it encodes a request, takes the script apart and decodes the
 * response, so that most tests compare plain objects. Messages that get no script are tested
 * without it. Each test starts signed in and with one trusted host, because signing out is itself
 * among the things tested.
 */
import { beforeEach, expect, test } from 'vitest'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { useTestPages } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { handlePageMessage } from './jsBridge'

const own = 'https://h5.example.com'

useBackend()
useTestPages('/detail')
beforeEach(() => {
  buildSettings.trustedWebHosts = ['h5.example.com']
  globalSettings.deviceId = 'phone-1'
  signInAs('13800000000')
})

async function call(request: object, origin = own) {
  const script = await handlePageMessage(encodeURIComponent(JSON.stringify(request)), origin)
  // The pattern allows no bare quote or backslash in the response, as either could end or alter
  // the script's string literal. `encodeURI` turns them into %22 and %5C.
  const [, forOrigin, response] = /=== "(.*)"\) WebViewJavascriptBridge\.nativeCall\("([^"\\]*)"\)$/.exec(
    script!,
  )!
  expect(forOrigin).toBe(origin)
  return JSON.parse(decodeURIComponent(response))
}

test('responds with the request and its result', async () => {
  const request = { type: 'request', index: 7, handlerName: 'getDeviceId', data: '100% "中文" \\', more: 1 }
  expect(await call(request)).toEqual({ ...request, type: 'response', data: 'phone-1' })
  // Every plain object inherits `toString`, so this is an error only because handlers are looked
  // up with `Object.hasOwn`.
  expect(await call({ ...request, handlerName: 'toString' })).toEqual({
    ...request,
    handlerName: 'toString',
    type: 'error',
  })
  expect(await call({ type: 'request' })).toEqual({ type: 'error' })
})

test.each([
  own,
  'http://h5.example.com',
  'https://h5.example.com:444',
  'https://h5.example.com.evil.com',
  'https://evil.com',
  'null',
  '',
])('returns user data to a page of %j only if it is our own', async (origin) => {
  const isOwn = origin === own
  for (const handlerName of ['getToken', 'getDeviceId']) {
    const { type, data } = await call({ type: 'request', handlerName }, origin)
    // An error echoes the request, which has no data here, so any data must come from the handler.
    expect([type, data !== undefined]).toEqual([isOwn ? 'response' : 'error', isOwn])
  }
})

test('lets other sites open pages of the app, but no other apps', async () => {
  const open = (data: string, origin?: string) =>
    call({ type: 'request', handlerName: 'navigateToSchema', data }, origin)
  // False means that the handler ran and declined; an error would have echoed the link as data.
  expect((await open('tel:10086', 'https://evil.com')).data).toBe(false)
  expect((await open('vorneluser://miniprogram/pages/pay', 'https://evil.com')).data).toBe(false)
  expect((await open('vorneluser://page/detail', 'https://evil.com')).data).toBe(true)
  expect((await open('tel:10086')).data).toBe(true)
})

test('lets only our own pages sign the user out', async () => {
  expect(await call({ type: 'request', handlerName: 'logout' }, 'https://evil.com')).toMatchObject({
    type: 'error',
  })
  expect(globalSettings.globalNotLoggedIn).toBe(false)
  expect(await call({ type: 'request', handlerName: 'logout' })).toMatchObject({
    type: 'response',
    data: true,
  })
  expect(globalSettings.globalNotLoggedIn).toBe(true)
})

// Each fails at another step: '%' can't be decoded, '{' can't be parsed, '[]' is no map, a
// response is no request, a numeric handler name throws, and so does an object where a link must
// be text.
test.each([
  '%',
  '{',
  '[]',
  JSON.stringify({ type: 'response', index: 1 }),
  JSON.stringify({ type: 'request', handlerName: 1 }),
  JSON.stringify({ type: 'request', handlerName: 'navigateToSchema', data: {} }),
])('ignores %s', async (text) => {
  expect(await handlePageMessage(text, own)).toBeNull()
})
