import { BaseController } from '@/framework/controllers/BaseController'
import { openTakeover } from '../routes'
import { fetchConferInfo, type ZoneConferInfo } from './zoneConfer'

export class ZoneDiscussController extends BaseController {
  confer: ZoneConferInfo | null = null

  protected override async load() {
    this.confer = await fetchConferInfo(this.page.input)
  }

  enterResult() {
    return openTakeover(this.page.input, { inPlaceOf: this.page })
  }
}
