import { buildSettings } from '@/net/buildSettings'
import { decodeJson, isJsonMap, type JsonMap } from '@/net/json'
import type { QqAnswer } from '@/platform/signIn'
import type { PlatformUser } from './loginRequests'

/** Requests to the platforms carry nothing of the app: no headers, no base address. */
async function getJson(address: string, params: Record<string, string>): Promise<JsonMap> {
  const { plainHttpClient } = await import('@/net/httpClient')
  const { data } = await plainHttpClient().get<string>(address, { params })
  const json = decodeJson(data)
  return isJsonMap(json) ? json : {}
}

const isText = (value: unknown): value is string => typeof value === 'string'

/** The WeChat user behind an authorization code; null when WeChat doesn't tell all that a sign-in needs. */
export async function exchangeWeChatCode(code: string): Promise<(PlatformUser & { unionId: string }) | null> {
  const { weChatApiUrl, weChatAppId, weChatAppSecret } = buildSettings
  const access = await getJson(`${weChatApiUrl}/sns/oauth2/access_token`, {
    appid: weChatAppId,
    secret: weChatAppSecret,
    code,
    grant_type: 'authorization_code',
  })
  if (!isText(access.access_token) || !isText(access.openid)) return null
  const { openid, unionid, nickname, headimgurl, sex } = await getJson(`${weChatApiUrl}/sns/userinfo`, {
    access_token: access.access_token,
    openid: access.openid,
  })
  if (!isText(openid) || !isText(unionid) || !isText(nickname) || !isText(headimgurl)) return null
  return {
    openId: openid,
    unionId: unionid,
    nickName: nickname,
    avatarUrl: headimgurl,
    gender: String(sex ?? ''),
  }
}

const qqAvatars = [
  'figureurl_qq',
  'figureurl_qq_2',
  'figureurl_qq_1',
  'figureurl_2',
  'figureurl_1',
  'figureurl',
]

/** The QQ user behind a sign-in answer; null when it failed, has expired or lacks something. */
export async function fetchQqUserInfo(answer: QqAnswer): Promise<PlatformUser | null> {
  const isExpired = Date.now() - answer.create_at >= answer.expires_in * 1000
  if (answer.ret !== 0 || isExpired || !answer.openid) return null
  const user = await getJson(`${buildSettings.qqApiUrl}/user/get_user_info`, {
    access_token: answer.access_token,
    oauth_consumer_key: buildSettings.qqAppId,
    openid: answer.openid,
  })
  const avatarUrl = qqAvatars.map((key) => user[key]).find(isText)
  if (!isText(user.nickname) || !avatarUrl) return null
  return {
    openId: answer.openid,
    nickName: user.nickname,
    avatarUrl,
    gender: user.gender === '男' ? '1' : '2',
  }
}
