import { BaseController } from '@/framework/controllers/BaseController'
import { fetchScenicSpot, ScenicSpot } from './scenicRecords'

export class ScenicDetailController extends BaseController {
  spot = ScenicSpot.make()

  protected override async load() {
    const id = this.page.text('id')
    if (id) this.spot = await fetchScenicSpot(id)
  }
}
