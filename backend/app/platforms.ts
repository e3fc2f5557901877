/*
 * Answers in place of the WeChat and QQ sign-in services with fixed profiles. WeChat's token and
 * profile answers share one `openid`, and a request without a code gets an error object instead of
 * a token.
 */
import { Raw, type Routes } from '../routes.ts'

const json = (body: object) => new Raw(JSON.stringify(body))

export const platformRoutes: Routes = {
  'GET /wechat/sns/oauth2/access_token': ({ query }) =>
    json(query.code ? { access_token: 'wechat-access', openid: 'wechat-user' } : { errcode: 40029 }),
  'GET /wechat/sns/userinfo': ({ origin }) =>
    json({
      openid: 'wechat-user',
      unionid: 'wechat-union',
      nickname: '微信用户',
      sex: 1,
      headimgurl: `${origin}/api/picture/wechat`,
    }),
  'GET /qq/user/get_user_info': ({ origin }) =>
    json({ nickname: 'QQ用户', gender: '女', figureurl_2: `${origin}/api/picture/qq` }),
}
