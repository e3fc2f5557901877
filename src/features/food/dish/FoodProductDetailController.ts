import { existing } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { FoodItem } from '../foodRecords'
import type { FoodPlace } from '../foodPlace'
import { OrderingController } from '../OrderingController'
import { isTableDish } from '../routes'
import { placeOfTable } from '../table/placeOfTable'

const fetchFoodInfo = (id: string, { secretKey }: FoodPlace) =>
  apiPost('/v1/food/info', { data: { id }, secretKey, read: existing(FoodItem) })

export class FoodProductDetailController extends OrderingController {
  food = FoodItem.make()

  protected findPlace() {
    const shopId = this.page.text('shopId')
    return isTableDish(this.page.path) ? placeOfTable(this.page, shopId) : { shopId, isEatInShop: false }
  }

  protected override async load() {
    const id = this.page.text('id')
    const [food] = await Promise.all([fetchFoodInfo(id, this.cart.place), this.cart.read()])
    this.food = food
  }

  get category() {
    return { id: this.page.text('menuId'), name: this.page.text('menuName') }
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  override onClose() {
    void this.cart.finishChanges().catch(() => {})
  }
}
