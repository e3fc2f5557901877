import { parseDouble } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { ApiRefusal } from '@/net/apiErrors'
import { showToast } from '@/net/overlay'
import { userSession } from '@/session/session'
import { fetchUserInfo } from '@/session/userRequests'
import { fetchUnionDetail } from '../unionRequests'
import { donateUnionPoints } from './unionPoints'

/** Gives points of the user to a union. */
export class UnionScoreDonateController extends BaseController {
  /** As it stands in the field. */
  amount = ''
  /** Until the server has answered, nobody can say what is left, so the user stays. */
  isSending = false
  /** What the user has given to the union by now. */
  private given = 0
  /** What that would be after a donation whose answer was lost. */
  private expected: number | null = null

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

  protected override async load() {
    await Promise.all([fetchUserInfo(), this.readGiven()])
  }

  private async readGiven() {
    this.given = (await fetchUnionDetail(this.unionId)).unionsUser?.userPoint ?? 0
  }

  /** A whole number, and never more than there is. */
  enter(text: string) {
    const typed = Math.floor(parseDouble(text) ?? 0)
    this.amount = text && String(Math.min(typed, this.held))
  }

  enterAll() {
    this.amount = String(this.held)
  }

  async donate() {
    if (this.isSending) return
    if (this.points < 1) return showToast('最少捐赠1积分')
    this.isSending = true
    try {
      if (!(await this.hasArrived())) await this.send(this.points)
    } finally {
      this.isSending = false
    }
    this.amount = ''
    showToast('捐赠成功')
    fetchUserInfo().catch(reportError)
  }

  private async send(points: number) {
    const expected = this.given + points
    try {
      await donateUnionPoints(this.unionId, points)
      this.given = expected
    } catch (error) {
      if (error instanceof ApiRefusal) throw error
      this.expected = expected
      if (!(await this.hasArrived())) throw error
    }
  }

  /** Whether the union has the points of a donation that got no answer: they must not be given twice. */
  private async hasArrived() {
    if (this.expected === null) return false
    await this.readGiven()
    if (this.given < this.expected) return false
    this.expected = null
    return true
  }
}
