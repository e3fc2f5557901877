import { BaseController } from '@/framework/controllers/BaseController'
import { openTakeover } from '../routes'
import { fetchConferInfo, type ZoneConferInfo } from './zoneConfer'

/** Who has booked a session, to be phoned before some of its hours are taken over. */
export class ZoneDiscussController extends BaseController {
  confer: ZoneConferInfo | null = null

  protected override async load() {
    this.confer = await fetchConferInfo(this.page.input)
  }

  /** Whoever comes back from there is at the venue again. */
  enterResult() {
    return openTakeover(this.page.input, { inPlaceOf: this.page })
  }
}
