import { formatDate } from '@/data/dates'
import { parseNumber } from '@/data/parsing'
import { BaseController } from '@/framework/controllers/BaseController'
import { runWithLoading } from '@/framework/overlays/loading'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { reportError } from '@/framework/reportError'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { RangeCheck } from '@/media/location/RangeCheck'
import { ApiRefusal } from '@/net/apiErrors'
import type { VolunteerTodaySign } from '../signRecords'
import OutOfRangeSheet from './OutOfRangeSheet.vue'
import { fetchTodaySignInfo, postSign, type SignKind } from './todaySign'

const successTexts = { signIn: '已签到', signOut: '已签退' }

const numberIn = (text: string | null | undefined) => parseNumber(text ?? '')

export class VolunteerSigninController extends BaseController {
  /** Null on a day without a project. */
  today: VolunteerTodaySign | null = null
  now = new Date()
  range = new RangeCheck()
  private clock?: ReturnType<typeof setInterval>
  private isSending = false
  /** The server has recorded a sign-in or sign-out that `today` lacks. */
  private isOutdated = false

  override onInit() {
    this.clock = setInterval(() => this.tick(), 1000)
    // Leaving during a request would allow a second sign-in.
    this.page.willPop = () => !this.isSending
  }

  override onClose() {
    clearInterval(this.clock)
    this.range.stop()
  }

  protected override async load() {
    this.today = await fetchTodaySignInfo()
    if (!this.today) return
    const { latitude, longitude } = this.today
    this.range.start({ latitude: numberIn(latitude), longitude: numberIn(longitude) }).catch(reportError)
  }

  /** Reloads at midnight, unless the user has yet to sign out. */
  private tick() {
    const day = formatDate(this.now)
    this.now = new Date()
    if (day === formatDate(this.now) || this.isSending || this.next === 'signOut') return
    this.range.stop()
    this.range = new RangeCheck()
    void this.loadAndMarkCompleted()
  }

  get next(): SignKind | null {
    if (!this.today?.signIn) return 'signIn'
    return this.today.signOut ? null : 'signOut'
  }

  /** Null while the position is unknown. */
  get isInRange() {
    return this.range.isWithin(numberIn(this.today?.radius))
  }

  signIn() {
    return this.sign('signIn')
  }

  signOut() {
    return this.sign('signOut')
  }

  async confirmSignOut() {
    if (this.isInRange === false) void showAppBottomSheet(OutOfRangeSheet, { signing: this })
    else await this.signOut()
  }

  private async sign(kind: SignKind) {
    if (this.isSending || this.today?.[kind]) return
    const send = async () => {
      this.isSending = true
      await this.send(kind).finally(() => (this.isSending = false))
    }
    await runWithLoading(send, { successText: successTexts[kind] })
  }

  private async send(kind: SignKind) {
    this.abortRequests()
    if (this.isOutdated) await this.readAgain()
    if (this.today?.[kind]) return

    try {
      await sendUnlessThere<unknown>(['volunteer', kind, this.today?.id], {
        send: () => postSign(kind, this.signBody()),
        find: async () => (await fetchTodaySignInfo())?.[kind],
      })
    } catch (error) {
      // The shown project may be yesterday's, or the user has signed in or out on another phone.
      if (error instanceof ApiRefusal) void this.loadAndMarkCompleted()
      throw error
    }
    this.isOutdated = true
    await this.readAgain().catch(reportError)
  }

  private async readAgain() {
    this.today = await fetchTodaySignInfo()
    this.isOutdated = false
  }

  private signBody() {
    const { position } = this.range
    return {
      participationProjectId: this.today?.id ?? null,
      longitude: position?.longitude ?? null,
      latitude: position?.latitude ?? null,
      address: position?.poiRegion?.name ?? position?.address ?? null,
      inRange: this.isInRange ?? false,
    }
  }
}
