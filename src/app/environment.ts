import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'
import { absolute } from '@/platform/http'

/** A release talks to production unless the phone's store names another environment. */
const byDefault = import.meta.env.MODE === 'production' ? '.env.PROD' : '.env.DEV'

/** Chooses the environment and reads its addresses. */
export function loadEnvironment() {
  const name = KeyValueStore.getString('envFilename', byDefault).replaceAll('.env.', '').toUpperCase()
  debugPrint(`env:${name}`)
  const values = __ENVIRONMENTS__[name.toLowerCase()] ?? {}
  if (!Object.keys(values).length) throw new Error(`the environment file of ${name} is missing or empty`)
  Object.assign(globalSettings, {
    environmentName: name,
    isProduction: name === 'PROD',
    apiBaseUrl: values.SERVER_API_URL ?? '',
    socketUrl: values.WS_URL ?? '',
    chatAppId: values.IMAppID ?? '',
    maintenanceBaseUrl: whole(values.MAINTENANCE_SERVER_API_URL),
  })
  debugPrint(`当前环境:${name},${name === 'TEST' ? '测试' : '线上'}`)
}

/** Another service has a whole address: what begins with "/" would be taken for a path of the platform's. */
const whole = (address = '') => (address.startsWith('/') ? absolute(address) : address)
