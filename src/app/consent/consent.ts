import { KeyValueStore } from '@/data/keyValueStore'

/** Whether the user has agreed to the privacy policy. Until then nothing starts that collects personal data. */
export const hasConsent = () => KeyValueStore.getBool('device_agree')

/** With it, the app may ask for the position as well. */
export const storeConsent = () =>
  Promise.all(
    ['device_agree', 'localLocationPermissionStorageKey'].map((key) => KeyValueStore.setBool(key, true)),
  )
