import { reportError } from '@/framework/reportError'
import { KeyValueStore } from '@/data/keyValueStore'

/** Among the values that are in memory at the start; the response cache would take longer to open. */
export const splashAdKey = 'splashAd'

/** The page that the app opens with. Where there is no advertisement, nothing of it is loaded. */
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
