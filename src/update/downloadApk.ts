import { buildSettings } from '@/data/buildSettings'
import { appPackage, type DownloadOptions } from '@/platform/appPackage'
import type { VersionInfo } from './versionInfo'

/** Where the new version's package is, if nobody on the way may put another one in its place. */
export function packageAddress({ pkgUrl }: VersionInfo) {
  if (!pkgUrl || !URL.canParse(pkgUrl)) return null
  const { protocol, origin, href } = new URL(pkgUrl)
  return protocol === 'https:' || origin === buildSettings.localBackend ? href : null
}

/** Loads the package; gives its path. */
export function downloadApk(address: string, version: string | null, options: DownloadOptions) {
  const name = (version ?? '').replace(/[^a-zA-Z0-9.-]/g, '')
  return appPackage.download(address, `vorneluser${name}.apk`, options)
}
