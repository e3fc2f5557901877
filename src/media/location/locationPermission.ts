import { KeyValueStore } from '@/data/keyValueStore'
import { permissions } from '@/platform/permissions'

/** Whether the user has agreed that the app may ask for the position at all. */
const readLocationConsent = () => KeyValueStore.getBool('localLocationPermissionStorageKey')

/** How far to go for a missing permission. The settings open only upon a tap of the user. */
export type PermissionEffort = 'check' | 'ask' | 'openSettings'

/** Whether the position may be read. */
export async function ensureLocationPermission(effort: PermissionEffort = 'openSettings'): Promise<boolean> {
  if ((await permissions.status('locationWhenInUse')) === 'granted') return true
  if (effort === 'check' || !readLocationConsent()) return false
  if ((await permissions.request('location')) === 'granted') return true
  if (effort === 'openSettings') await permissions.openAppSettings()
  return false
}
