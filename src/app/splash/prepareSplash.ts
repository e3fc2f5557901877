/*
 * Reports whether there is an advertisement to show, after giving its picture up to three seconds;
 * a failed picture still counts.
 */
import { wait } from '@/framework/timing/wait'
import { files } from '@/platform/files'
import { loadCurrentSplashAd } from './splashAd'
import './SplashPage.vue'

const longestWait = 3000

export async function prepareSplash() {
  const ad = loadCurrentSplashAd()
  if (!ad) return false
  const picture = files.loadPicture(ad.sourceUrl ?? '').catch(() => {})
  await Promise.race([picture, wait(longestWait)])
  return true
}
