/*
 * Fetches the advertisement for a later start and reads the stored one back, if it is valid and
 * current.
 */
import { apiGet } from '@/net/apiClient'
import { KeyValueStore } from '@/data/keyValueStore'
import { record, text, whole, type RecordOf } from '@/data/records'
import { parseDate } from '@/data/dates'
import { files } from '@/platform/files'
import { splashAdKey } from './firstPage'

const SplashAd = record({
  name: text,
  sourceUrl: text,
  targetUrl: text,
  expStart: text,
  expEnd: text,
  /** In seconds. */
  skipTime: whole,
})
type SplashAd = RecordOf<typeof SplashAd>

export async function fetchSplashAd() {
  const ad = await apiGet('/v1/screen/ads/info', { params: { category: '0' }, quiet: true })
  // An empty answer overwrites the stored advertisement, so firstPage then goes straight to the
  // tabs.
  void KeyValueStore.setString(splashAdKey, ad ? JSON.stringify(ad) : '')
  // Read back through the check below, so an advertisement outside its period loads no picture.
  const picture = loadCurrentSplashAd()?.sourceUrl
  if (picture) await files.loadPicture(picture).catch(() => {})
}

export function loadCurrentSplashAd(): SplashAd | null {
  try {
    const ad = SplashAd.fromJson(KeyValueStore.getJson(splashAdKey))
    // A missing or unreadable time becomes NaN, which makes the comparison below false and hides
    // the advertisement.
    const [start, end] = [ad.expStart, ad.expEnd].map((time) => parseDate(time ?? '')?.getTime() ?? NaN)
    return start <= Date.now() && Date.now() <= end ? ad : null
  } catch {
    return null
  }
}
