import { KeyValueStore } from '@/data/keyValueStore'
import { permissions } from '@/platform/permissions'

/** Whether the user has agreed that the app requests the permission. */
const readLocationConsent = () => KeyValueStore.getBool('localLocationPermissionStorageKey')

/** What to do about a missing permission. `openSettings` also requests it first, and is for taps only. */
export type PermissionEffort = 'check' | 'ask' | 'openSettings'

export async function ensureLocationPermission(effort: PermissionEffort = 'openSettings'): Promise<boolean> {
  if ((await permissions.status('locationWhenInUse')) === 'granted') return true
  if (effort === 'check' || !readLocationConsent()) return false
  if ((await permissions.request('location')) === 'granted') return true
  if (effort === 'openSettings') await permissions.openAppSettings()
  return false
}
