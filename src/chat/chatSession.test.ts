/*
 * Checks when a chat login is repeated and when it must not be, with a spy on `chat.login` and a
 * simulated backend for new signatures.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { storeImUserId, storeImUserSig, storeUserId } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { chat } from '@/platform/chat'
import { autoLoginChat, loginChat } from './chatSession'

const around = useBackend()
const signature = '/v1/openim/user/getUserSig'
/**
 * Longer than the delayed answer of 100 ms below, so that a login too many has time to show.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve, 200))

beforeEach(async () => {
  vi.restoreAllMocks()
  await chat.logout()
})

test('an expired signature is replaced, but not without end', async () => {
  const login = vi.spyOn(chat, 'login').mockResolvedValue({ code: 70001, desc: 'expired' })
  await loginChat('1', 'old')
  // The first login and three refreshes, as many as `maxRefreshes` allows, make four.
  await vi.waitFor(() => expect(login).toHaveBeenCalledTimes(4), 5000)
  await settled()
  expect(login).toHaveBeenCalledTimes(4)
  expect(login).toHaveBeenLastCalledWith('13800000000', 'sig-13800000000-new')
})

test('a signature that arrives after a sign-out is not used', async () => {
  const login = vi.spyOn(chat, 'login').mockResolvedValue({ code: 6206, desc: 'expired' })
  await around.backend.answer({ path: signature, delay: 100 })
  await loginChat('1', 'old')
  // The stored user changes while the request is under way, so the answer no longer fits the
  // session.
  void storeUserId('another')
  await settled()
  expect(login).toHaveBeenCalledTimes(1)
})

test('chat goes on with the last run’s signature, once', async () => {
  const login = vi.spyOn(chat, 'login')
  await autoLoginChat()
  expect(login).not.toHaveBeenCalled()
  storeImUserId('1')
  storeImUserSig('sig')
  // Both get past the first check before either logs in; the second check of `isLoggingIn` stops
  // the later one.
  await Promise.all([autoLoginChat(), autoLoginChat()])
  await autoLoginChat()
  expect(login).toHaveBeenCalledTimes(1)
})
