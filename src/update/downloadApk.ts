import { buildSettings } from '@/data/buildSettings'
import { appPackage, type DownloadOptions } from '@/platform/appPackage'
import type { VersionInfo } from './versionInfo'

/** Loads the new version's package; gives its path. Nobody on the way may put another one in its place. */
export async function downloadApk({ pkgUrl, version }: VersionInfo, options: DownloadOptions) {
  const { protocol, origin, href } = new URL(pkgUrl ?? '')
  if (protocol !== 'https:' && origin !== buildSettings.localBackend) throw new Error('not over https')
  const name = (version ?? '').replace(/[^a-zA-Z0-9.-]/g, '')
  return appPackage.download(href, `vorneluser${name}.apk`, options)
}
