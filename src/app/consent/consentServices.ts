import { buildSettings } from '@/data/buildSettings'
import { debugPrint } from '@/data/log'
import { crash } from '@/platform/crash'
import { locationService } from '@/platform/location'
import { mapService } from '@/platform/map'
import { signIn } from '@/platform/signIn'
import { optional } from '../optional'

/** Starts what may only start with the user's consent. The app does without any of it that fails or hangs. */
export const setupConsentServices = () =>
  Promise.all([startQq, startMaps, startNativeCrashReporting].map(optional))

async function startQq() {
  await signIn.grantQqPermission()
  await signIn.registerQq(buildSettings.qqAppId, buildSettings.qqUniversalLink)
}

async function startMaps() {
  locationService.onKeyCheck((result) => debugPrint(`鉴权结果：${result}`))
  await Promise.all([mapService.agreePrivacy(), locationService.agreePrivacy()])
  await mapService.queryAndroidVersion()
  await mapService.setCoordinateType(2)
}

const startNativeCrashReporting = async () => debugPrint(`Sentry initialized: ${await crash.initSentry()}`)
