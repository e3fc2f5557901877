/*
 * Loads one restaurant by the id in the page's parameters. `restaurant` starts as a made record,
 * so it can be read before the answer arrives.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchRestaurant, Restaurant } from './restaurantRecords'

export class RestaurantDetailController extends BaseController {
  restaurant = Restaurant.make()

  get pictures() {
    const { restImg } = this.restaurant
    // Splitting an empty text would give one empty url, so a blank one gives no pictures.
    return restImg?.trim() ? restImg.split(',') : []
  }

  protected override async load() {
    this.restaurant = await fetchRestaurant(this.page.text('id'))
  }

  protected override watches(): Marker[] {
    return ['reviews']
  }
}
