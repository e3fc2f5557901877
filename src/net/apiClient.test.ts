import { expect, test } from 'vitest'
import { watch } from 'vue'
import { apiGet, apiPost } from './apiClient'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { toasts } from '@/framework/overlays/testToasts'
import { overlay } from '@/framework/overlays/overlay'
import { signInAs, useBackend } from './testBackend'

const around = useBackend()
const path = '/v2/coupon/order/page'
const body = (body: object) => ({ path, body })

test('returns the data of the response', async () => {
  expect(await apiPost(path, { data: { currentPage: 3, numPerPage: 10 } })).toMatchObject({
    totalCount: 23,
    currPage: 3,
  })
  expect(toasts).toEqual([])
})

test.each([
  ['an HTTP error', { path, status: 502 }, 'Bad Gateway', 'error'],
  ['no JSON', { path, body: '<html>' }, '数据解析错误！', 'error'],
  ['JSON that is no object', { path, body: [1] }, '数据解析错误！', 'error'],
  ['a refusal', body({ code: 500, message: '服务器忙' }), '服务器忙', 'toast'],
  ['a code that is a text', body({ code: '200', message: '奇怪' }), '奇怪', 'toast'],
  ['a refusal without a message', body({ code: 500 }), '未知异常', 'error'],
])('shows %s and fails the call', async (_what, answer, message, kind) => {
  await around.backend.answer(answer)
  await expect(apiPost(path, { showLoading: true })).rejects.toThrow(`Error occurred: ${message}`)
  expect(overlay.shown).toMatchObject({ kind, text: message })
})

test.each([
  [401, 1],
  [500, 0],
])('code %i opens the login page %i times', async (code, times) => {
  await around.backend.answer(body({ code, message: 'x' }))
  await expect(apiPost(path)).rejects.toThrow()
  expect(around.logins).toBe(times)
  expect(toasts.at(-1)).toBe(code === 401 ? undefined : 'x')
})

test('shows nothing and opens no login page for a quiet call', async () => {
  await around.backend.answer({ path, times: 2, body: { code: 401, message: 'x' } })
  await expect(apiPost(path, { quiet: true })).rejects.toThrow()
  expect([around.logins, toasts]).toEqual([0, []])
})

test.each([
  ['13800000000', 1],
  ['', 0],
])('openToGuests asks user “%s” to sign in %i times and shows other failures', async (user, times) => {
  signInAs(user)
  await around.backend.answer(body({ code: 401, message: 'x' }))
  await expect(apiGet(path, { openToGuests: true })).rejects.toThrow()
  expect([around.logins, toasts]).toEqual([times, []])
  await around.backend.answer(body({ code: 500, message: 'x' }))
  await expect(apiGet(path, { openToGuests: true })).rejects.toThrow()
  expect(toasts.at(-1)).toBe('x')
})

test('returns the whole body of a raw call, whatever its code', async () => {
  await around.backend.answer(body({ code: 500, message: 'x' }))
  expect(await apiPost(path, { raw: true })).toEqual({ code: 500, message: 'x' })
})

test('cancels a call by its signal', async () => {
  await around.backend.answer({ path, delay: 5000 })
  const token = new AbortController()
  const call = apiPost(path, { signal: token.signal })
  setTimeout(() => token.abort(), 50)
  await expect(call).rejects.toThrow('取消请求')
})

test.each([
  ['again after a broken connection', { repeatable: true }, { drop: 'answer' }, 2, undefined],
  ['for a deletion again', { removes: true }, { drop: true }, 2, undefined],
  ['only twice', { repeatable: true }, { drop: true, times: 2 }, 2, '网络异常，请检查你的网络！'],
  ['once if the server has responded', { repeatable: true }, { status: 502 }, 1, 'Bad Gateway'],
  ['once if a repetition could do harm', {}, { drop: 'answer' }, 1, '网络异常，请检查你的网络！'],
] as const)('sends a request %s', async (_, options, answer, times, failure) => {
  await around.backend.answer({ path, ...answer })
  const shown: unknown[] = []
  const stop = watch(
    () => overlay.shown,
    (now) => shown.push(now?.kind),
    { flush: 'sync' },
  )
  const call = apiPost(path, { showLoading: true, ...options })
  if (failure) await expect(call).rejects.toThrow(failure)
  else await call
  stop()
  expect(shown).toEqual(['loading', failure && 'error'])
  expect(await around.backend.requests(path)).toHaveLength(times)
})

test.each([
  ['the user has signed out', () => signInAs('')],
  ['it was aborted', (token: AbortController) => token.abort()],
])('doesn’t repeat a request after %s', async (_, interrupt) => {
  await around.backend.answer({ path, drop: true })
  const token = new AbortController()
  const call = apiPost(path, { repeatable: true, signal: token.signal }).catch(() => {})
  await expect.poll(() => around.backend.requests(path)).toHaveLength(1)
  setTimeout(() => interrupt(token), 300)
  await call
  expect(await around.backend.requests(path)).toHaveLength(1)
})

test('sends user, city and link in the headers, but no value that a header can’t hold', async () => {
  const headersOf = async (call: Promise<unknown>) => {
    await call.catch(() => {})
    return (await around.backend.requests()).at(-1)!.headers
  }
  await KeyValueStore.setJson('lastCityStorageKey', { city: '深圳市', cityCode: '0755' })
  globalSettings.linkSecretKey = 'key'
  expect(await headersOf(apiGet('/x'))).toMatchObject({
    utoken: 'token-13800000000-0',
    citycode: '0755',
    secretkey: 'key',
    platform: 'android',
  })
  expect(await headersOf(apiGet('/x', { secretKey: 'table3' }))).toMatchObject({ secretkey: 'table3' })
  expect(await headersOf(apiGet('/x', { secretKey: null }))).not.toHaveProperty('secretkey')

  await KeyValueStore.setString('lastCityStorageKey', 'damaged')
  globalSettings.linkSecretKey = '钥匙'
  const headers = await headersOf(apiPost('/v2/user/mobileCode/login', { data: {} }))
  expect(headers).not.toHaveProperty('utoken')
  expect(headers).not.toHaveProperty('citycode')
  expect(headers).not.toHaveProperty('secretkey')

  expect(await headersOf(apiGet('/x', { uToken: 'own' }))).toMatchObject({ utoken: 'own' })
})

test('sends no credentials to other hosts', async () => {
  const address = around.backend.url
  const platform = 'https://platform.example'
  Object.assign(globalSettings, { apiBaseUrl: platform, maintenanceBaseUrl: platform })
  await apiGet(`${address}/x`).catch(() => {})
  expect((await around.backend.requests())[0].headers).not.toHaveProperty('utoken')
})
