import { FoodMenuController } from '../menu/FoodMenuController'

export class TakeoutHomeController extends FoodMenuController {
  protected findPlace() {
    return { shopId: this.page.text('id'), isEatInShop: false }
  }

  protected readCart() {
    return this.cart.read()
  }

  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }
}
