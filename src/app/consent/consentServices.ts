import { buildSettings } from '@/data/buildSettings'
import { debugPrint } from '@/data/log'
import { crash } from '@/platform/crash'
import { signIn } from '@/platform/signIn'
import { optional } from '../start/optional'

/** Starts the services that require the user's consent. Skips those that fail or hang. */
export const setupConsentServices = () => Promise.all([startQq, startNativeCrashReporting].map(optional))

async function startQq() {
  await signIn.grantQqPermission()
  await signIn.registerQq(buildSettings.qqAppId, buildSettings.qqUniversalLink)
}

const startNativeCrashReporting = async () => debugPrint(`Sentry initialized: ${await crash.initSentry()}`)
