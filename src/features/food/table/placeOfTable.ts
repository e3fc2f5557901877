import { globalSettings } from '@/data/globalSettings'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import type { FoodPlace } from '../foodPlace'
import { followSubmission } from './submission'

/** Restores the table's key when the page is visible again, because later links can change it. */
export function placeOfTable(page: PageRoute, shopId = page.text('id')): FoodPlace {
  const secretKey = globalSettings.linkSecretKey
  page.onVisibleAgain(() => {
    globalSettings.linkSecretKey = secretKey
    followSubmission()
  })
  return { shopId, isEatInShop: true, secretKey }
}
