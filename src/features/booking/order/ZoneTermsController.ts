import type { JsonMap } from '@/data/json'
import type { Day } from '@/framework/calendar/calendarMonths'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { fetchUserInfo } from '@/session/userRequests'
import { fetchZoneSessions } from '../detail/zoneSessions'
import { totalOf } from '../totalOf'
import { contactOf, takeBookingDraft } from './bookingDraft'
import { HourBookingController } from './HourBookingController'
import { fetchZoneTerms, wantedHours, type ZoneTerm } from './zoneOrders'

export class ZoneTermsController extends HourBookingController {
  terms: (ZoneTerm & { isSelected: boolean })[] = []
  private draft: JsonMap | null = null
  /** Shown by the form. The draft's amount follows the current price. */
  private shownAmount: unknown

  override onInit() {
    this.draft = takeBookingDraft()
    this.shownAmount = this.draft?.amount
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
    const isReload = this.loadingStatus === QVLoadingStatus.completed
    if (isReload && this.draft) this.loadPrice(this.draft).catch(reportError)
    const terms = await fetchZoneTerms()
    this.terms = terms.map((term) => ({ ...term, isSelected: true }))
  }

  /** The server refuses orders with an outdated price, and each refusal reloads the page. */
  private async loadPrice(draft: JsonMap) {
    const { zoneId, currentDate, sessionIds } = draft
    const sessions = await fetchZoneSessions(String(zoneId), currentDate as Day)
    draft.amount = totalOf(sessions.filter(({ sessionId }) => (sessionIds as unknown[]).includes(sessionId)))
  }

  async submit() {
    if (!this.isReady) return
    const termIds = this.terms.map(({ termId }) => termId).join(',')
    const { hours: _, ...draft } = this.draft!
    await this.book(
      { ...draft, ...(await this.contact()), ...(termIds && { terms: termIds }) },
      this.holdingTimes,
      this.shownAmount,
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
