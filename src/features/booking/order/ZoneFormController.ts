import { readableItems } from '@/data/records'
import { decodeJson } from '@/data/decodeJson'
import { BaseController } from '@/framework/controllers/BaseController'
import { userSession } from '@/session/session'
import { fetchUserInfo } from '@/session/userRequests'
import { ZoneSession } from '../detail/zoneSessions'
import { openTerms, openVenue } from '../routes'
import { totalOf } from '../totalOf'
import { contactOf, keepBookingDraft } from './bookingDraft'

export class ZoneFormController extends BaseController {
  sessions: ZoneSession[] = []
  readonly entries = { invoice: false, confer: false, phone: '', note: '' }

  override onInit() {
    this.sessions = readSessions(this.page.text('session'))
  }

  /** Links open the form without sessions. */
  override onReady() {
    super.onReady()
    if (!this.sessions.length) void openVenue({ zoneId: this.page.text('zoneId') }, { inPlaceOf: this.page })
  }

  protected override async load() {
    if (!userSession.isLoggedIn) return
    const { currentUser } = userSession
    const { mobile } = contactOf(currentUser.userId ? currentUser : await fetchUserInfo())
    this.entries.phone ||= mobile
  }

  override onUserLogout() {
    Object.assign(this.entries, { phone: '', note: '' })
  }

  get total() {
    return totalOf(this.sessions)
  }

  async submit() {
    const { sessions, entries, page } = this
    const contact = contactOf(userSession.currentUser)
    await keepBookingDraft({
      zoneId: page.text('zoneId'),
      currentDate: page.text('date'),
      confer: entries.confer,
      sessionIds: sessions.map(({ sessionId }) => sessionId ?? ''),
      dailyIds: sessions.map(({ dailyId }) => dailyId ?? ''),
      amount: this.total,
      name: contact.name,
      mobile: entries.phone || contact.mobile,
      invoice: entries.invoice,
      note: entries.note,
      hours: sessions.map(({ holdingTime }) => holdingTime),
    })
    void openTerms()
  }
}

function readSessions(text: string) {
  try {
    return readableItems(ZoneSession).read(decodeJson(text))
  } catch {
    return []
  }
}
