import { onLoginRequired } from '@/session/openLogin'
import { loginChat } from '@/chat/chatSession'
import { globalSettings } from '@/data/globalSettings'
import {
  DebugLogInterceptor,
  HeaderInterceptor,
  LoginRedirectInterceptor,
  TokenRefreshInterceptor,
} from '@/net/interceptors'
import { readDeviceFacts } from './consent/deviceFacts'
import { optional } from './optional'

/** What stands in the way of each request. The first one says already which phone it comes from. */
export async function requestInterceptors() {
  await optional(readDeviceFacts)
  return [
    new HeaderInterceptor(),
    new LoginRedirectInterceptor(onLoginRequired),
    new TokenRefreshInterceptor(onLoginRequired, (userId, signature) => void loginChat(userId, signature)),
    ...(globalSettings.isProduction ? [] : [new DebugLogInterceptor()]),
  ]
}
