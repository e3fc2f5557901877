import { globalSettings } from '@/data/globalSettings'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import type { FoodPlace } from '../foodPlace'
import { followSubmission } from './submission'

/**
 * The table that a page belongs to: that of the code scanned last when the page opened. A link followed on a page above
 * may name another, or none; whoever comes back sits at this one again.
 */
export function placeOfTable(page: PageRoute, shopId = page.text('id')): FoodPlace {
  const secretKey = globalSettings.linkSecretKey
  page.onVisibleAgain(() => {
    globalSettings.linkSecretKey = secretKey
    followSubmission()
  })
  return { shopId, isEatInShop: true, secretKey }
}
