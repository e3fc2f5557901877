import { buildSettings } from '@/data/buildSettings'
import { parseUrl } from '@/data/values'
import { appPackage, type DownloadOptions } from '@/platform/appPackage'
import type { VersionInfo } from './versionInfo'

/** Where the new version's package is, if nobody on the way may put another one in its place. */
export function packageAddress({ pkgUrl }: VersionInfo) {
  const address = parseUrl(pkgUrl)
  const isSafe = address?.protocol === 'https:' || address?.origin === buildSettings.localBackend
  return address && isSafe ? address.href : null
}

/** Loads the package; gives its path. */
export function downloadApk(address: string, version: string | null, options: DownloadOptions) {
  const name = (version ?? '').replace(/[^a-zA-Z0-9.-]/g, '')
  return appPackage.download(address, `vorneluser${name}.apk`, options)
}
