import { withDecimal } from '@/data/amounts'
import { formatDate } from '@/data/dates'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import type { Day } from '@/framework/calendar/calendarMonths'
import { changedAt, type Marker } from '@/framework/controllers/dataChanged'
import { QVLoadingStatus } from '@/framework/loadingStates'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { ZoneInfo } from '@/shared/zoneInfo'
import { openBookingForm, openNegotiation } from '../routes'
import { wantedHours } from '../order/zoneOrders'
import { totalOf } from '../totalOf'
import {
  fetchZoneBusinessDays,
  fetchZoneInfo,
  fetchZoneSessions,
  hasSessions,
  type ZoneBusinessDay,
  type ZoneSession,
} from './zoneSessions'

export class ZoneDetailController extends CheckoutController {
  venue = ZoneInfo.make()
  businessDays: ZoneBusinessDay[] = []
  chosenDate: Day | null = null
  sessions: ZoneSession[] | null = null
  haveSessionsFailed = false
  /** Either all are free, or all have to be negotiated. */
  selectedSessions: ZoneSession[] = []

  get isNegotiable() {
    return !!this.selectedSessions[0]?.showConfer
  }

  get total() {
    return totalOf(this.selectedSessions)
  }

  /** Orders and refunds change which hours are free. */
  protected override watches(): Marker[] {
    return ['paidPages', 'paidLists']
  }

  private get zoneId() {
    return this.page.text('zoneId')
  }

  protected override async load() {
    const [venue, businessDays] = await Promise.all([
      fetchZoneInfo(this.zoneId),
      fetchZoneBusinessDays(this.zoneId),
    ])
    Object.assign(this, { venue, businessDays })
    const { chosenDate } = this
    if (chosenDate && businessDays.some(({ date }) => date === chosenDate)) return this.loadSessions()
    const days = businessDays.filter(hasSessions).map(({ date }) => date)
    const wanted = this.page.text('date')
    await this.chooseDay((days.includes(wanted) ? wanted : days[0]) ?? formatDate(new Date()))
  }

  override reloadIfStale() {
    if (this.loadingStatus !== QVLoadingStatus.completed) return super.reloadIfStale()
    if (this.isStale()) void this.chooseDay(this.chosenDate!)
    // Keeps the selected sessions that are still free.
    else if (this.loadedAt < changedAt.absence) void this.loadSessions()
  }

  /** Clears the sessions first, so that outdated ones can't be booked. */
  async chooseDay(day: Day) {
    Object.assign(this, { chosenDate: day, sessions: null, selectedSessions: [] })
    await this.loadSessions()
  }

  async loadSessions() {
    const day = this.chosenDate!
    const settle = this.noteLoad()
    this.haveSessionsFailed = false
    try {
      const sessions = await this.askNewest('sessions', () => fetchZoneSessions(this.zoneId, day))
      this.sessions = sessions
      this.selectedSessions = this.selectedSessions.flatMap(
        (old) => sessions.find((now) => isSame(now)(old) && now.canBook && isSameKind(now)(old)) ?? [],
      )
      settle(true)
    } catch (error) {
      settle(false)
      this.haveSessionsFailed = !this.sessions
      reportError(error)
    }
  }

  toggleSession(session: ZoneSession) {
    if (!session.canBook) return this.offerOwnHours(session)
    const selected = this.selectedSessions
    if (selected.some(isSame(session))) {
      this.selectedSessions = selected.filter((other) => !isSame(session)(other))
    } else if (selected.every(isSameKind(session))) this.selectedSessions = [...selected, session]
    else showToast('不能同时选择普通预定和商议预定哦')
  }

  /** An unpaid order of the user's own may have taken the session. */
  private offerOwnHours({ holdingTime }: ZoneSession) {
    this.offerUnpaid(wantedHours(this.zoneId, this.chosenDate, [holdingTime])).catch(reportError)
  }

  proceed() {
    const { venue, selectedSessions, chosenDate: date } = this
    const zoneId = venue.zoneId ?? this.zoneId
    if (!this.isNegotiable) {
      const booked = { zoneId, zoneName: venue.name ?? '', zonePrice: withDecimal(venue.price ?? 0) }
      return openBookingForm(booked, date!, selectedSessions)
    }
    const { sessionId, dailyId, bookedDailyId } = selectedSessions[0]
    return openNegotiation({
      zoneId,
      sessionId: sessionId ?? '',
      dailyId: dailyId ?? '',
      bookedDailyId: bookedDailyId ?? '',
      date: date!,
    })
  }
}

const isSame =
  ({ sessionId }: ZoneSession) =>
  (other: ZoneSession) =>
    other.sessionId === sessionId

const isSameKind =
  ({ showConfer }: ZoneSession) =>
  (other: ZoneSession) =>
    !!other.showConfer === !!showConfer
