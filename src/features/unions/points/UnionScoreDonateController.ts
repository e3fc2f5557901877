import { parseIntOrNull } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { markActivitiesAndUnionsChanged, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { userSession } from '@/session/session'
import { fetchUserInfo } from '@/session/userRequests'
import { donateUnionPoints } from './unionPoints'

/** Gives points of the user to a union. */
export class UnionScoreDonateController extends BaseController {
  /** As it stands in the field. */
  amount = ''
  /** Until the server has answered, nobody can say what is left, so the user stays. */
  isSending = false

  private get unionId() {
    return this.page.text('id')
  }

  /** All that the user can give. */
  get held() {
    return userSession.currentUser.point ?? 0
  }

  get points() {
    return Number(this.amount)
  }

  /** The points that are known already stay when they can't be read again. */
  protected override async load() {
    const asked = fetchUserInfo()
    await (userSession.currentUser.point === null ? asked : asked.catch(reportError))
    this.enter(this.amount)
  }

  /**
   * A whole number, and never more than there is, as soon as that is known. A point that is typed after it stays until
   * the user leaves the field, or the next digit would make 15 of 1.5.
   */
  enter(text: string) {
    const hasPoint = text.endsWith('.') || (this.amount.endsWith('.') && text.startsWith(this.amount))
    const typed = Math.min(parseIntOrNull(text) ?? 0, userSession.currentUser.point ?? Infinity)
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
    this.isSending = true
    try {
      await donateUnionPoints(this.unionId, points)
    } finally {
      this.isSending = false
      // Without an answer the points may have arrived all the same.
      markActivitiesAndUnionsChanged()
      markUserInfoChanged()
      fetchUserInfo().catch(reportError)
    }
    this.amount = ''
    showToast('捐赠成功')
  }
}
