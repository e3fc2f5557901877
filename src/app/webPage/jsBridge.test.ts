import { beforeEach, expect, test } from 'vitest'
import { buildSettings } from '@/data/buildSettings'
import { globalSettings } from '@/data/globalSettings'
import { useTestPages } from '@/framework/controllers/testPages'
import { signInAs, useBackend } from '@/net/testBackend'
import { answerWebPage } from './jsBridge'

const own = 'https://h5.example.com'

useBackend()
useTestPages('/detail')
beforeEach(() => {
  buildSettings.trustedWebHosts = ['h5.example.com']
  globalSettings.deviceId = 'phone-1'
  signInAs('13800000000')
})

/** Sends a request as a page does; gives the answer that the page gets. */
async function ask(request: object, origin = own) {
  const script = await answerWebPage(encodeURIComponent(JSON.stringify(request)), origin)
  const [, forOrigin, answer] = /=== "(.*)"\) WebViewJavascriptBridge\.nativeCall\("([^"\\]*)"\)$/.exec(
    script!,
  )!
  expect(forOrigin).toBe(origin)
  return JSON.parse(decodeURIComponent(answer))
}

test('an answer is the request with its result', async () => {
  const request = { type: 'request', index: 7, handlerName: 'getDeviceId', data: '100% "中文" \\', more: 1 }
  expect(await ask(request)).toEqual({ ...request, type: 'response', data: 'phone-1' })
  expect(await ask({ ...request, handlerName: 'toString' })).toEqual({
    ...request,
    handlerName: 'toString',
    type: 'error',
  })
  expect(await ask({ type: 'request' })).toEqual({ type: 'error' })
})

test.each([
  own,
  'http://h5.example.com',
  'https://h5.example.com:444',
  'https://h5.example.com.evil.com',
  'https://evil.com',
  'null',
  '',
])('a page of %j gets what is the user’s only when it is our own', async (origin) => {
  const isOwn = origin === own
  for (const handlerName of ['getToken', 'getDeviceId']) {
    const { type, data } = await ask({ type: 'request', handlerName }, origin)
    expect([type, data !== undefined]).toEqual([isOwn ? 'response' : 'error', isOwn])
  }
})

test('the page of a stranger opens pages of the app, but no other app', async () => {
  const open = (data: string, origin?: string) =>
    ask({ type: 'request', handlerName: 'navigateToSchema', data }, origin)
  expect((await open('tel:10086', 'https://evil.com')).data).toBe(false)
  expect((await open('vorneluser://miniprogram/pages/pay', 'https://evil.com')).data).toBe(false)
  expect((await open('vorneluser://page/detail', 'https://evil.com')).data).toBe(true)
  expect((await open('tel:10086')).data).toBe(true)
})

test('only our own pages sign the user out', async () => {
  expect(await ask({ type: 'request', handlerName: 'logout' }, 'https://evil.com')).toMatchObject({
    type: 'error',
  })
  expect(globalSettings.globalNotLoggedIn).toBe(false)
  expect(await ask({ type: 'request', handlerName: 'logout' })).toMatchObject({
    type: 'response',
    data: true,
  })
  expect(globalSettings.globalNotLoggedIn).toBe(true)
})

test.each([
  '%',
  '{',
  '[]',
  JSON.stringify({ type: 'response', index: 1 }),
  JSON.stringify({ type: 'request', handlerName: 1 }),
  JSON.stringify({ type: 'request', handlerName: 'navigateToSchema', data: {} }),
])('%s gets no answer', async (text) => {
  expect(await answerWebPage(text, own)).toBeNull()
})
