import { globalSettings } from '@/net/globalSettings'
import { KeyValueStore } from '@/net/keyValueStore'

/** A release talks to production unless the phone's store names another environment. */
const byDefault = import.meta.env.MODE === 'production' ? '.env.PROD' : '.env.DEV'

/** Chooses the environment and reads its addresses. */
export function loadEnvironment() {
  const name = KeyValueStore.getString('envFilename', byDefault).replaceAll('.env.', '').toUpperCase()
  console.debug(`env:${name}`)
  const values = parseEnvironment(__ENVIRONMENTS__[name.toLowerCase()] ?? '')
  if (!values.size) throw new Error(`the environment file of ${name} is missing or empty`)

  const value = (key: string) => values.get(key) ?? ''
  Object.assign(globalSettings, {
    environmentName: name,
    isProduction: name === 'PROD',
    apiBaseUrl: value('SERVER_API_URL'),
    socketUrl: value('WS_URL'),
    chatAppId: value('IMAppID'),
    maintenanceBaseUrl: value('MAINTENANCE_SERVER_API_URL'),
  })
  console.debug(`当前环境:${name},${name === 'TEST' ? '测试' : '线上'}`)
}

/** KEY=VALUE, a line each; other lines are comments. */
export const parseEnvironment = (file: string) =>
  new Map(
    [...file.matchAll(/^\s*(\w+)\s*=\s*(.*?)\s*$/gm)].map(([, key, value]) => [
      key,
      value.replace(/^(['"])(.*)\1$/, '$2'),
    ]),
  )
