import { BaseController } from '@/framework/controllers/BaseController'
import { openTakeover } from '../routes'
import { fetchConferInfo, type ZoneConferInfo } from './zoneConfer'

/** Shows who has booked a session, so that the user can phone them and ask for some of its hours. */
export class ZoneDiscussController extends BaseController {
  confer: ZoneConferInfo | null = null

  protected override async load() {
    this.confer = await fetchConferInfo(this.page.input)
  }

  /** Replaces this page, so that the back key leads to the venue. */
  enterResult() {
    return openTakeover(this.page.input, { inPlaceOf: this.page })
  }
}
