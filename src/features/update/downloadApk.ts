import { buildSettings } from '@/data/buildSettings'
import { parseUrl } from '@/data/parsing'
import { appPackage, type DownloadOptions } from '@/platform/appPackage'
import type { VersionInfo } from './versionInfo'

/** Null if the address isn't encrypted, because the package could be replaced on the way. */
export function packageAddress({ pkgUrl }: VersionInfo) {
  const address = parseUrl(pkgUrl)
  const isSafe = address?.protocol === 'https:' || address?.origin === buildSettings.localBackend
  return address && isSafe ? address.href : null
}

export function downloadApk(address: string, version: string | null, options: DownloadOptions) {
  const name = (version ?? '').replace(/[^a-zA-Z0-9.-]/g, '')
  return appPackage.download(address, `vorneluser${name}.apk`, options)
}
