/*
 * Picks the environment by its stored name, or by the build mode, and copies its values into the
 * shared globalSettings. The key-value store must be open before this runs.
 */
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'
import { absolute } from '@/platform/http'

const byDefault = import.meta.env.MODE === 'production' ? '.env.PROD' : '.env.DEV'

export function loadEnvironment() {
  // A stored '.env.test' becomes 'TEST' here, and the lookup below turns it back into 'test'.
  const name = KeyValueStore.getString('envFilename', byDefault).replaceAll('.env.', '').toUpperCase()
  debugPrint(`env:${name}`)
  const values = __ENVIRONMENTS__[name.toLowerCase()] ?? {}
  // During the start this error reaches start.ts, which shows the error view with a retry.
  if (!Object.keys(values).length) throw new Error(`the environment file of ${name} is missing or empty`)
  Object.assign(globalSettings, {
    environmentName: name,
    isProduction: name === 'PROD',
    apiBaseUrl: values.SERVER_API_URL ?? '',
    socketUrl: values.WS_URL ?? '',
    chatAppId: values.IMAppID ?? '',
    maintenanceBaseUrl: toAbsolute(values.MAINTENANCE_SERVER_API_URL),
  })
  debugPrint(`当前环境:${name},${name === 'TEST' ? '测试' : '线上'}`)
}

/** The maintenance service needs an absolute URL: a path would be resolved against the platform's API. */
const toAbsolute = (address = '') => (address.startsWith('/') ? absolute(address) : address)
