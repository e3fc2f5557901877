import { reportError } from '@/framework/reportError'
import { KeyValueStore } from '@/data/keyValueStore'

/** Stored with the settings, because the response cache takes longer to open. */
export const splashAdKey = 'splashAd'

export async function firstPage() {
  if (!KeyValueStore.getString(splashAdKey)) return '/tab'
  try {
    const { prepareSplash } = await import('./prepareSplash')
    return (await prepareSplash()) ? '/splashAdvertising' : '/tab'
  } catch (error) {
    reportError(error)
    return '/tab'
  }
}
