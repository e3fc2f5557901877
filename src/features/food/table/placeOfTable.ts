import { globalSettings } from '@/data/globalSettings'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import type { FoodPlace } from '../foodPlace'
import { followSubmission } from './submission'

/**
 * Returns the table of the page, whose code was scanned last before the page opened. Links on later pages can change
 * the global key, so it is restored when the page is visible again.
 */
export function placeOfTable(page: PageRoute, shopId = page.text('id')): FoodPlace {
  const secretKey = globalSettings.linkSecretKey
  page.onVisibleAgain(() => {
    globalSettings.linkSecretKey = secretKey
    followSubmission()
  })
  return { shopId, isEatInShop: true, secretKey }
}
