/*
 * Serves the advertisement shown on the app's opening screen: its description, with display dates
 * and a page to open, and the poster image. The description's `sourceUrl` leads back to the poster
 * route below.
 */
import { Raw, type Routes } from '../routes.ts'

/**
 * Drawn in a 375 by 812 coordinate system and output at three times that size, so new shapes must
 * use the small coordinates. Later shapes cover earlier ones, which is why the sky comes first and
 * the text last.
 */
const poster = `<svg xmlns="http://www.w3.org/2000/svg" width="1125" height="2436" viewBox="0 0 375 812">
  <defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#ffb8a8"/><stop offset="1" stop-color="#fff1df"/></linearGradient></defs>
  <path fill="url(#sky)" d="M0 0h375v812H0z"/>
  <circle cx="188" cy="430" r="96" fill="#fff" opacity=".75"/>
  <path fill="#f2917f" d="M0 560q90-80 188-30t187-20v302H0z"/>
  <path fill="#d9604f" d="M0 640q110-70 210-20t165-30v222H0z"/>
  <path fill="#fff4e6" d="M120 560h60v90h-60zM200 530h52v120h-52z"/>
  <path fill="#ea163c" d="m112 562 38-34 38 34zM192 532l34-30 34 30z"/>
  <path fill="#f2b9a0" d="M132 580h14v16h-14zM156 580h14v16h-14zM212 552h12v16h-12zM230 552h12v16h-12zM212 584h12v16h-12zM230 584h12v16h-12z"/>
  <g fill="#fff" text-anchor="middle" font-family="PingFang SC, Noto Sans CJK SC, Noto Sans SC, sans-serif">
    <text x="188" y="210" font-size="52" font-weight="700">春季邻里节</text>
    <text x="188" y="256" font-size="18">三月的每个周末，中心广场见</text>
  </g>
</svg>`

/**
 * Both addresses are built from the request's origin, so they are absolute and fit whichever host
 * the client used.
 */
export const advertisementRoutes: Routes = {
  'GET /v1/screen/ads/info': ({ origin }) => ({
    id: '1',
    name: '春季邻里节',
    category: 0,
    sourceUrl: `${origin}/api/poster/spring`,
    targetUrl: `${origin}/api/web/spring`,
    skipTime: 3,
    expStart: '2020-01-01 00:00:00',
    expEnd: '2099-12-31 23:59:59',
  }),
  'GET /poster/*': () => new Raw(poster, 'image/svg+xml'),
}
