import { markRaw } from 'vue'
import type { FoodItem, MenuCategory } from '../foodRecords'
import { OrderingController } from '../OrderingController'
import { openDish } from '../routes'
import { fetchTakeoutShop, TakeoutShop } from '../takeoutShop'
import { fetchFoodMenu } from './fetchFoodMenu'

export abstract class FoodMenuController extends OrderingController {
  shop = TakeoutShop.make()
  menu: readonly MenuCategory[] = []

  protected override async load() {
    const { place } = this.cart
    const [shop, menu] = await Promise.all([fetchTakeoutShop(place), fetchFoodMenu(place), this.readCart()])
    this.shop = shop
    // There can be hundreds of dishes, which needn't be reactive.
    this.menu = markRaw(menu)
  }

  protected abstract readCart(): Promise<void>

  openDish({ id, sampleImages: picture, foodName: title }: FoodItem, category: MenuCategory) {
    const { place } = this.cart
    const chosen = { id, shopId: place.shopId, menuName: category.name ?? '', menuId: category.id ?? '' }
    return openDish(place, chosen, { picture, title })
  }
}
