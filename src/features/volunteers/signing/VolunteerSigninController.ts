import { formatDate, parseDouble } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { runWithLoading, showLoading } from '@/framework/overlays/loading'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { reportError } from '@/framework/reportError'
import { RangeCheck } from '@/media/location/RangeCheck'
import { ApiRefusal, type ApiFailure } from '@/net/apiErrors'
import { showErrorToast } from '@/framework/overlays/toasts'
import type { VolunteerTodaySign } from '../signRecords'
import OutOfRangeSheet from './OutOfRangeSheet.vue'
import { fetchTodaySignInfo, postSign, type SignKind } from './todaySign'

const successTexts = { signIn: '已签到', signOut: '已签退' }

const numberIn = (text: string | null | undefined) => parseDouble(text ?? '')

/** Signs the user in and out at the place of today's project. */
export class VolunteerSigninController extends BaseController {
  /** Null on a day without a project. */
  today: VolunteerTodaySign | null = null
  now = new Date()
  range = new RangeCheck()
  private clock?: ReturnType<typeof setInterval>
  private isSending = false
  /** What the server may have, although today's record doesn't show it yet. */
  private sent: SignKind | null = null

  override onInit() {
    this.clock = setInterval(() => this.tick(), 1000)
    // Whoever left now could sign a second time.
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

  /** A page that stays open overnight begins anew, unless somebody has yet to sign out. */
  private tick() {
    const day = formatDate(this.now)
    this.now = new Date()
    if (day === formatDate(this.now) || this.isSending || this.next === 'signOut') return
    this.range.stop()
    this.range = new RangeCheck()
    void this.loadAndMarkCompleted()
  }

  /** What is still to be signed today. */
  get next(): SignKind | null {
    if (!this.today?.signIn) return 'signIn'
    return this.today.signOut ? null : 'signOut'
  }

  /** Null as long as nobody knows. */
  get isInRange() {
    return this.range.isWithin(numberIn(this.today?.radius))
  }

  signIn() {
    return this.sign('signIn')
  }

  signOut() {
    return this.sign('signOut')
  }

  /** From afar only after a question. */
  async confirmSignOut() {
    if (this.isInRange === false) void showAppBottomSheet(OutOfRangeSheet, { signing: this })
    else await this.signOut()
  }

  private async sign(kind: SignKind) {
    if (this.isSending || this.today?.[kind]) return
    const send = async () => {
      this.isSending = true
      await this.sendOnce(kind).finally(() => (this.isSending = false))
    }
    await runWithLoading(send, { successText: successTexts[kind] })
  }

  /**
   * Ends without an error only when the server has the sign. Whatever became of one that was sent before is looked up
   * first.
   */
  private async sendOnce(kind: SignKind) {
    this.endQuestions()
    if (this.sent && !this.today?.[this.sent]) await this.readAgain()
    if (this.today?.[kind]) return

    this.sent = kind
    try {
      await postSign(kind, this.signBody())
    } catch (error) {
      if (error instanceof ApiRefusal) this.lookAgain()
      else if (await this.hasArrived(kind, error as ApiFailure)) return
      throw error
    }
    await this.readAgain().catch(reportError)
  }

  /** What was refused may belong to a day that is over, or was signed on another phone. */
  private lookAgain() {
    this.sent = null
    void this.loadAndMarkCompleted()
  }

  /** Perhaps only the answer was lost. */
  private async hasArrived(kind: SignKind, { reason }: ApiFailure) {
    showLoading(null)
    await this.readAgain()
    const isThere = !!this.today?.[kind]
    if (!isThere) showErrorToast(reason)
    return isThere
  }

  private async readAgain() {
    this.today = await fetchTodaySignInfo()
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
