import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { fetchScenicSpot, ScenicSpot } from './scenicRecords'

export class ScenicDetailController extends BaseController {
  spot = ScenicSpot.make()

  protected override async load() {
    const id = this.page.text('id')
    if (id) this.spot = await fetchScenicSpot(id)
  }

  protected override watches(): Marker[] {
    return ['reviews']
  }
}
