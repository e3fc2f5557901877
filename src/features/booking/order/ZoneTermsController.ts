import type { JsonMap } from '@/data/json'
import { fetchUserInfo } from '@/session/userRequests'
import { contactOf, takeBookingDraft } from './bookingDraft'
import { HourBookingController } from './HourBookingController'
import { fetchZoneTerms, wantedHours, type ZoneTerm } from './zoneOrders'

export class ZoneTermsController extends HourBookingController {
  terms: (ZoneTerm & { isSelected: boolean })[] = []
  private draft: JsonMap | null = null

  override onInit() {
    this.draft = takeBookingDraft()
  }

  get isReady() {
    return !!this.draft && this.terms.every(({ isSelected }) => isSelected)
  }

  termsOf(type: string) {
    return this.terms.filter((term) => term.type === type)
  }

  private get holdingTimes() {
    const hours = this.draft?.hours
    return Array.isArray(hours) ? hours : []
  }

  protected override async load() {
    this.lookForUnpaid(wantedHours(this.draft?.zoneId, this.draft?.currentDate, this.holdingTimes))
    const terms = await fetchZoneTerms()
    this.terms = terms.map((term) => ({ ...term, isSelected: true }))
  }

  async submit() {
    if (!this.isReady) return
    const termIds = this.terms.map(({ termId }) => termId).join(',')
    const { hours: _, ...draft } = this.draft!
    await this.book(
      { ...draft, ...(await this.contact()), ...(termIds && { terms: termIds }) },
      this.holdingTimes,
    )
  }

  /** The next user's details are added by `submit`. */
  override onUserLogout() {
    if (this.draft) Object.assign(this.draft, { name: '', mobile: '' })
  }

  /** Details that the form couldn't fill in, because the user signed in later. */
  private async contact() {
    const { name, mobile } = this.draft!
    if (name && mobile) return {}
    const user = contactOf(await fetchUserInfo())
    return { name: name || user.name, mobile: mobile || user.mobile }
  }
}
