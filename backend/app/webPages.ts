/*
 * Renders the HTML pages opened from the app or a browser: agreements, the spring festival and
 * shared content. `webPage` is the common frame, `pageWithLinks` adds the script that redirects
 * links, and `sharedPage` builds on both with cleaned text and a button into the app.
 */
import { Raw, type Routes } from '../routes.ts'

/**
 * Inserts title and body unchanged, so callers must pass other people's text through `plain`
 * first.
 */
export const webPage = (title: string, body: string) =>
  new Raw(
    `<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width, initial-scale=1">
      <title>${title}</title>
      <style>
        body { margin: 0; padding: 4px 16px 40px; color: #212121; font: 15px/1.8 system-ui, sans-serif }
        h2 { margin: 20px 0 4px; font-size: 16px }
        p { margin: 0 0 10px; color: #626262 }
        a, button { display: block; margin: 12px 0; padding: 10px 0; border: 0; background: none; color: #ea163c; font: inherit }
      </style>
      ${body}
    </html>`,
    'text/html; charset=utf-8',
  )

/** In a browser tab of its own, the links open the app. */
const script = `
  if (top === self)
    for (const link of document.links) link.href = '/?link=' + encodeURIComponent(link.href)`

/**
 * The script follows the body because it runs once, while the page loads, and sees only links that
 * are already there. Inside a frame it leaves them alone.
 */
export const pageWithLinks = (title: string, body: string) =>
  webPage(title, `${body}<script>${script}</script>`)

export const addressOf = (path: string) => `vorneluser://page${path}`

/**
 * Tags go first, then any remaining `<` is escaped; the other way round, no tag would be left to
 * match. `a<b>c` becomes `a c`, and `1 < 2` becomes `1 &lt; 2`.
 */
export const plain = (text: string) => text.replace(/<[^>]*>/g, ' ').replaceAll('<', '&lt;')

/**
 * Values, title and text go through `plain`, but the names in `facts` and the path don't, so those
 * must come from the code. Line breaks in the text survive through `pre-line`.
 */
export const sharedPage = (title: string, facts: Record<string, string>, text: string, path: string) =>
  pageWithLinks(
    plain(title),
    `<h2>${plain(title)}</h2>
    ${Object.entries(facts)
      .map(([name, fact]) => `<p>${name}：${plain(fact)}</p>`)
      .join('')}
    <p style="white-space: pre-line">${plain(text)}</p>
    <a href="${addressOf(path)}" style="border-radius: 8px; background: #ea163c; color: #fff; text-align: center; text-decoration: none">在澄川里中打开</a>`,
  )

/**
 * Numbers the sections from 1 in the order of the object's keys.
 */
const sections = (texts: Record<string, string>) =>
  Object.entries(texts)
    .map(([title, text], index) => `<h2>${index + 1}. ${title}</h2><p>${text}</p>`)
    .join('')

/**
 * The coupon button on the spring page needs `WebViewJavascriptBridge`, which the surrounding web
 * view has to provide; an ordinary browser has no such object.
 */
export const webPageRoutes: Routes = {
  'GET /web/userAgreement': () =>
    webPage(
      '用户协议',
      sections({
        服务内容: '澄川里为社区居民提供动态、活动、预约、购物、缴费和物业服务。具体服务以应用内展示为准。',
        账号使用: '请使用本人手机号登录并妥善保管验证码。账号仅限本人使用，不得转让或出借。',
        行为规范: '发布内容应当真实、友善，不得侵犯他人合法权益，不得发布违法信息。',
        协议变更: '协议更新后，我们会在应用内提示。继续使用即表示接受更新后的协议。',
      }),
    ),
  'GET /web/privacyPolicy': () =>
    webPage(
      '隐私政策',
      sections({
        我们收集的信息: '注册时的手机号、您主动填写的资料，以及经您授权的位置、相机和相册信息。',
        信息的使用: '仅用于向您提供服务、保障账号安全和改进体验，不会用于其他目的。',
        信息的保护: '信息在传输和存储时均经过加密，只有必要的工作人员可以接触。',
        您的权利: '您可以随时查询、更正、删除个人信息，或在设置中注销账号。',
      }),
    ),
  'GET /web/spring': () =>
    webPage(
      '春季邻里节',
      `<p>好吃的、好玩的、好看的，都在家门口。三月的每个周末，澄川里中心广场见。</p>
      <a href="/api/web/springProgramme">活动安排</a>
      <button onclick="WebViewJavascriptBridge.callHandler('navigateToSchema', 'vorneluser://page/myCouponList')">
        我的优惠券
      </button>
      <a href="/api/web/links">更多页面</a>`,
    ),
  'GET /web/springProgramme': () =>
    webPage('活动安排', '<p>10:00 亲子市集</p><p>14:00 社区合唱团</p><p>19:00 露天电影</p>'),
}
