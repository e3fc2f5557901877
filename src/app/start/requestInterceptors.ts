/*
 * Builds the interceptors for requests once the user has consented and the device facts were read,
 * or given up on.
 */
import { onLoginRequired } from '@/session/openLogin'
import { reportError } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import {
  DebugLogInterceptor,
  HeaderInterceptor,
  LoginRedirectInterceptor,
  TokenRefreshInterceptor,
} from '@/net/interceptors'
import { whenConsented } from '../consent/consent'
import { readDeviceFacts } from '../consent/deviceFacts'
import { optional } from './optional'

/**
 * Loads the chat code only when this callback runs, which keeps it out of the code needed for the
 * first page.
 */
const loginChat = (userId: string, signature: string) =>
  void import('@/features/chat/chatSession')
    .then((chat) => chat.loginChat(userId, signature))
    .catch(reportError)

export async function requestInterceptors() {
  // Device facts must not be read before the consent.
  await whenConsented()
  await optional(readDeviceFacts)
  return [
    new HeaderInterceptor(),
    new LoginRedirectInterceptor(onLoginRequired),
    new TokenRefreshInterceptor(onLoginRequired, loginChat),
    ...(globalSettings.isProduction ? [] : [new DebugLogInterceptor()]),
  ]
}
