/*
 * Takes the number of points a user wants to give to a union, and donates them. The amount is kept
 * as text that `enter` cleans and limits to the balance in the session, and `load` refreshes that
 * balance. `donate` clears the amount only after a success.
 */
import { parseInteger } from '@/data/parsing'
import { BaseController } from '@/framework/controllers/BaseController'
import { markActivitiesAndUnionsChanged, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { userSession } from '@/session/session'
import { fetchUserInfo } from '@/session/userRequests'
import { donateUnionPoints } from './unionPoints'

export class UnionScoreDonateController extends BaseController {
  amount = ''
  isSending = false

  private get unionId() {
    return this.page.text('id')
  }

  get ownPoints() {
    return userSession.currentUser.point ?? 0
  }

  /**
   * An empty amount gives 0 and "1." gives 1, so an unfinished entry can be donated or refused
   * without more parsing.
   */
  get points() {
    return Number(this.amount)
  }

  /** Fails only if the user's points aren't known yet. */
  protected override async load() {
    const request = fetchUserInfo()
    await (userSession.currentUser.point === null ? request : request.catch(reportError))
    // Applies the limit to an amount typed before the balance was known: 5000 becomes 1280.
    this.enter(this.amount)
  }

  /** Keeps a typed decimal point until the user leaves the field, because 1.5 would become 15. */
  enter(text: string) {
    // After "1.", typing 5 gives "1.5", which starts with the old amount, so the result stays
    // "1.".
    const hasPoint = text.endsWith('.') || (this.amount.endsWith('.') && text.startsWith(this.amount))
    const typed = Math.min(parseInteger(text) ?? 0, userSession.currentUser.point ?? Infinity)
    // Empty text stays empty instead of becoming 0, so the field can be cleared.
    this.amount = text && `${typed}${hasPoint ? '.' : ''}`
  }

  endEntry() {
    this.amount = this.amount.replace('.', '')
  }

  enterAll() {
    this.amount = String(userSession.currentUser.point ?? '')
  }

  async donate() {
    const { points } = this
    if (this.isSending) return
    if (points < 1) return showToast('最少捐赠1积分')
    // Set before the first await, so a second tap can't start another donation.
    this.isSending = true
    try {
      await donateUnionPoints(this.unionId, points)
    } finally {
      this.isSending = false
      // Also after a failure, because the request may have arrived.
      markActivitiesAndUnionsChanged()
      markUserInfoChanged()
      fetchUserInfo().catch(reportError)
    }
    this.amount = ''
    showToast('捐赠成功')
  }
}
