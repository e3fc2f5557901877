import { KeyValueStore } from '@/data/keyValueStore'
import { permissions } from '@/platform/permissions'

const readLocationConsent = () => KeyValueStore.getBool('localLocationPermissionStorageKey')

/** `openSettings` also requests the permission first, and is for taps only. */
export type PermissionEffort = 'check' | 'ask' | 'openSettings'

export async function ensureLocationPermission(effort: PermissionEffort = 'openSettings'): Promise<boolean> {
  if ((await permissions.status('locationWhenInUse')) === 'granted') return true
  if (effort === 'check' || !readLocationConsent()) return false
  if ((await permissions.request('location')) === 'granted') return true
  if (effort === 'openSettings') await permissions.openAppSettings()
  return false
}
