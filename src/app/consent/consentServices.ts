import { buildSettings } from '@/data/buildSettings'
import { debugPrint } from '@/data/log'
import { crash } from '@/platform/crash'
import { signIn } from '@/platform/signIn'
import { optional } from '../start/optional'

/** Starts what may only start with the user's consent. The app does without any of it that fails or hangs. */
export const setupConsentServices = () => Promise.all([startQq, startNativeCrashReporting].map(optional))

async function startQq() {
  await signIn.grantQqPermission()
  await signIn.registerQq(buildSettings.qqAppId, buildSettings.qqUniversalLink)
}

const startNativeCrashReporting = async () => debugPrint(`Sentry initialized: ${await crash.initSentry()}`)
