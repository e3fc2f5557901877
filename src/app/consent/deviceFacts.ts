import { reportError } from '@/framework/reportError'
import { globalSettings } from '@/data/globalSettings'
import { debugPrint } from '@/data/log'
import { device } from '@/platform/device'
import { hasConsent } from './consent'

let reading: Promise<void> | undefined

export async function readDeviceFacts() {
  if (hasConsent()) await (reading ??= read())
}

async function read() {
  const [id, packageInfo, channel] = await Promise.all([
    device.androidId().catch(reportError),
    device.packageInfo().catch(reportError),
    device.installChannel().catch(reportError),
  ])
  Object.assign(globalSettings, {
    deviceId: id ?? '',
    packageInfo: packageInfo ?? null,
    installChannel: channel || 'android',
  })
  debugPrint(`channelId:${globalSettings.installChannel}`)
}
