import { afterAll, beforeAll, beforeEach } from 'vitest'
import { startBackend } from '../../backend/server'
import { ApiClientSettings } from './apiClientSettings'
import { globalSettings } from '@/data/globalSettings'
import { HeaderInterceptor, LoginRedirectInterceptor, TokenRefreshInterceptor } from './interceptors'
import { KeyValueStore } from '@/data/keyValueStore'
import { overlay } from '@/framework/overlays/overlay'
import { requestFeedback } from '@/framework/overlays/requestFeedback'
import { storeCredentials, storeUserId } from '@/data/storedKeys'

type TestBackend = Awaited<ReturnType<typeof startBackend>>

export function useBackend() {
  const around = { backend: undefined as unknown as TestBackend, logins: 0, chatLogins: [] as string[] }
  const openLogin = () => void around.logins++

  beforeAll(async () => {
    around.backend = await startBackend()
    await KeyValueStore.open()
    ApiClientSettings.feedback = requestFeedback
    ApiClientSettings.interceptors = async () => [
      new HeaderInterceptor(),
      new LoginRedirectInterceptor(openLogin),
      new TokenRefreshInterceptor(openLogin, (userId) => around.chatLogins.push(userId)),
    ]
  })
  beforeEach(async () => {
    await around.backend.reset()
    const { url } = around.backend
    const addresses = { apiBaseUrl: url, maintenanceBaseUrl: `${url}/maintenance` }
    Object.assign(globalSettings, { ...addresses, isProduction: true, linkSecretKey: null })
    Object.assign(around, { logins: 0, chatLogins: [] })
    overlay.shown = null
    signInAs('13800000000')
  })
  afterAll(() => around.backend.close())
  return around
}

export function signInAs(user: string) {
  storeCredentials(user ? { uToken: `token-${user}-0`, refreshToken: `refresh-${user}-0` } : {})
  void storeUserId(user)
}
