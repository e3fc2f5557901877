import { KeyValueStore } from '@/data/keyValueStore'

/** Whether the user has agreed to the privacy policy. Until then nothing starts that collects personal data. */
export const hasConsent = () => KeyValueStore.getBool('device_agree')

let tellOfConsent = () => {}
const consent = new Promise<void>((resolve) => (tellOfConsent = resolve))

/** For what may come from outside before the user has answered. */
export const whenConsented = async () => void (hasConsent() || (await consent))

/** With it, the app may ask for the position as well. */
export async function storeConsent() {
  await Promise.all(
    ['device_agree', 'localLocationPermissionStorageKey'].map((key) => KeyValueStore.setBool(key, true)),
  )
  tellOfConsent()
}
