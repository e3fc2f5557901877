/*
 * Offers an update when the `appversion` header differs from `newest`; a missing header counts as
 * up to date. The package is 800,000 characters of filler.
 */
import { Raw, type Routes } from '../routes.ts'

const newest = '1.0.0'

export const versionRoutes: Routes = {
  'GET /v1/version/compare': ({ headers: { appversion = newest }, origin }) => ({
    update: appversion !== newest,
    isMandatory: false,
    version: newest,
    upContent: '修复已知问题，优化使用体验。',
    pkgUrl: `${origin}/api/package/vorneluser.apk`,
  }),
  'GET /package/*': () => new Raw('the app '.repeat(100_000), 'application/vnd.android.package-archive'),
}
