import { expect, test } from 'vitest'
import { apiPost } from './apiClient'
import { apiErrors } from './apiErrors'
import { toasts } from '@/framework/overlays/testToasts'
import { readRefreshToken, readStoredImUserId, readToken } from '@/data/storedKeys'
import { signInAs, useBackend } from './testBackend'

const around = useBackend()
const path = '/v2/coupon/order/page'
const refresh = '/v2/user/refreshToken'
const expired = { path, body: { code: 407, message: 'token 已过期' } }

test('repeats the request with the new token and signs in to the chat again', async () => {
  await around.backend.answer(expired)
  expect(await apiPost(path, { data: { currentPage: 2 } })).toMatchObject({ currPage: 2 })

  const [first, repeat] = await around.backend.requests(path)
  expect(repeat.body).toEqual(first.body)
  expect(repeat.headers.utoken).toBe(readToken())
  expect(readToken()).not.toBe('token-13800000000-0')
  expect(readStoredImUserId()).toBe('13800000000')
  expect(around.chatLogins).toEqual(['13800000000'])
})

test('refreshes once for each of three expired responses, one after the other', async () => {
  await around.backend.answer({ ...expired, times: 3 })
  const pages = await Promise.all([1, 2, 3].map((currentPage) => apiPost(path, { data: { currentPage } })))
  expect(pages).toMatchObject([{ currPage: 1 }, { currPage: 2 }, { currPage: 3 }])
  const sent = (await around.backend.requests(refresh)).map(({ body }) => body.refreshToken)
  expect(new Set(sent).size).toBe(3)
  expect(sent[0]).toBe('refresh-13800000000-0')
})

test.each([
  [
    'opens the login page when the refresh is refused',
    { body: { code: 401, message: '' } },
    1,
    'token 已过期',
  ],
  ['keeps the tokens when the refresh fails', { status: 502 }, 0, '网络异常'],
  [
    'stores no incomplete credentials',
    { body: { code: 200, data: { uToken: 'new', refreshToken: 'new', userSig: 'new' } } },
    0,
    '未知异常',
  ],
])('%s', async (_what, answer, logins, message) => {
  await around.backend.answer(expired)
  await around.backend.answer({ path: refresh, ...answer })
  await expect(apiPost(path)).rejects.toThrow(message)
  expect([readToken(), readRefreshToken()]).toEqual(['token-13800000000-0', 'refresh-13800000000-0'])
  expect(around.logins).toBe(logins)
})

test('reports all requests that waited for a failed refresh as never sent', async () => {
  await around.backend.answer({ ...expired, times: 2 })
  await around.backend.answer({ path: refresh, drop: true, delay: 100 })
  const calls = [1, 2].map((currentPage) => apiPost(path, { data: { currentPage } }))
  const failures = await Promise.all(calls.map((call) => call.catch((error) => error)))
  expect(failures).toMatchObject([apiErrors.offline, apiErrors.offline].map(({ code }) => ({ code })))
  expect(toasts).toEqual([apiErrors.offline.message, apiErrors.offline.message])
  expect(await around.backend.requests(refresh)).toHaveLength(1)
})

test('refreshes for a quiet request too, and shows nothing when that fails', async () => {
  await around.backend.answer(expired)
  expect(await apiPost(path, { quiet: true })).toMatchObject({ currPage: 1 })

  await around.backend.answer(expired)
  await around.backend.answer({ path: refresh, body: { code: 401, message: '' } })
  await expect(apiPost(path, { quiet: true })).rejects.toThrow('token 已过期')
  signInAs('')
  await around.backend.answer(expired)
  await expect(apiPost(path, { quiet: true })).rejects.toThrow('token 已过期')
  expect(await around.backend.requests(refresh)).toHaveLength(2)
  expect([around.logins, toasts]).toEqual([0, []])
})

test('never repeats a request with another user’s token', async () => {
  await around.backend.answer({ ...expired, delay: 100 })
  const call = apiPost(path)
  setTimeout(() => signInAs('13900000000'), 50)
  await expect(call).rejects.toThrow('token 已过期')
  expect(await around.backend.requests(refresh)).toEqual([])
})

test('stores no token after a sign-out', async () => {
  await around.backend.answer(expired)
  await around.backend.answer({ path: refresh, delay: 100 })
  const call = apiPost(path)
  setTimeout(() => signInAs(''), 50)
  await expect(call).rejects.toThrow('token 已过期')
  expect(readToken()).toBe('')
  expect(toasts).toEqual([])
})
