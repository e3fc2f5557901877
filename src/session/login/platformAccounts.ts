/*
 * Fetches a user's profile from WeChat or QQ and brings it into the common form that the login
 * requests send. WeChat takes two requests, from the code to an access token and from there to the
 * profile, while a QQ response already contains its token. Failures reject, and the login page
 * turns them into an ended attempt.
 */
import { buildSettings } from '@/data/buildSettings'
import { decodeJson } from '@/data/decodeJson'
import { fetchText } from '@/net/httpClient'
import { any, record, required, text } from '@/data/records'
import type { QqResponse } from '@/platform/signIn'
import type { PlatformUser } from './loginRequests'

export type ThirdPlatform = 'wechat' | 'apple' | 'qq'

/** Sends none of the app's headers, which contain the user's token. */
const getJson = async (address: string, params: Record<string, string>) =>
  decodeJson(await fetchText(address, params))

/**
 * The record read with this is itself the query of the profile request, so its field names must
 * stay as the API has them.
 */
const WeChatAccess = record({ access_token: required(text), openid: required(text) })
const WeChatUser = record({
  openid: required(text),
  unionid: required(text),
  nickname: required(text),
  headimgurl: required(text),
  sex: any,
})

export async function exchangeWeChatCode(code: string): Promise<PlatformUser & { unionId: string }> {
  const { weChatApiUrl, weChatAppId, weChatAppSecret } = buildSettings
  const access = await getJson(`${weChatApiUrl}/sns/oauth2/access_token`, {
    appid: weChatAppId,
    secret: weChatAppSecret,
    code,
    grant_type: 'authorization_code',
  }).then(WeChatAccess.fromJson)
  const user = await getJson(`${weChatApiUrl}/sns/userinfo`, access).then(WeChatUser.fromJson)
  // The gender is sent as text: a sex of 1 becomes '1', and a missing one becomes ''.
  return {
    openId: user.openid,
    unionId: user.unionid,
    nickName: user.nickname,
    avatarUrl: user.headimgurl,
    gender: String(user.sex ?? ''),
  }
}

/**
 * The picture fields are optional one by one, because the first one present is enough.
 */
const QqUser = record({
  nickname: required(text),
  gender: text,
  figureurl_qq: text,
  figureurl_qq_2: text,
  figureurl_qq_1: text,
  figureurl_2: text,
  figureurl_1: text,
  figureurl: text,
})

export async function fetchQqUserInfo(response: QqResponse): Promise<PlatformUser> {
  // create_at is in milliseconds and expires_in in seconds: with 7200, the response counts as
  // expired from 7,200,000 ms after its creation.
  const isExpired = Date.now() - response.create_at >= response.expires_in * 1000
  if (response.ret !== 0 || isExpired) throw new Error('the QQ sign-in has failed or expired')
  const user = await getJson(`${buildSettings.qqApiUrl}/user/get_user_info`, {
    access_token: response.access_token,
    oauth_consumer_key: buildSettings.qqAppId,
    openid: response.openid,
  }).then(QqUser.fromJson)
  // The picture is the first field in this order that is not null or missing, and one of them has
  // to be there. A gender other than 男, or none, is sent as '2'.
  return {
    openId: required(text).read(response.openid),
    nickName: user.nickname,
    avatarUrl: required(text).read(
      user.figureurl_qq ??
        user.figureurl_qq_2 ??
        user.figureurl_qq_1 ??
        user.figureurl_2 ??
        user.figureurl_1 ??
        user.figureurl,
    ),
    gender: user.gender === '男' ? '1' : '2',
  }
}
