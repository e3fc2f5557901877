import { buildSettings } from '@/data/buildSettings'
import { debugPrint } from '@/data/log'
import { crash } from '@/platform/crash'
import { signIn } from '@/platform/signIn'
import { optional } from '../start/optional'

export const setupConsentServices = () => Promise.all([startQq, startNativeCrashReporting].map(optional))

async function startQq() {
  await signIn.grantQqPermission()
  await signIn.registerQq(buildSettings.qqAppId, buildSettings.qqUniversalLink)
}

const startNativeCrashReporting = async () => debugPrint(`Sentry initialized: ${await crash.initSentry()}`)
