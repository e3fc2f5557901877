import { KeyValueStore } from '@/data/keyValueStore'

/** Nothing may collect personal data before. */
export const hasConsent = () => KeyValueStore.getBool('device_agree')

let resolveConsent = () => {}
const consent = new Promise<void>((resolve) => (resolveConsent = resolve))

export const whenConsented = async () => void (hasConsent() || (await consent))

/** The consent includes requests for the position. */
export async function storeConsent() {
  await Promise.all(
    ['device_agree', 'localLocationPermissionStorageKey'].map((key) => KeyValueStore.setBool(key, true)),
  )
  resolveConsent()
}
