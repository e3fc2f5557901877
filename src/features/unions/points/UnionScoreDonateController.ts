import { parseDouble } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { markActivitiesAndUnionsChanged, markUserInfoChanged } from '@/framework/controllers/dataChanged'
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
  /** What the user had given to the union before a donation whose answer was lost. */
  private givenBefore: number | null = null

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
      // Without an answer the points may have arrived all the same.
      markActivitiesAndUnionsChanged()
      markUserInfoChanged()
    }
    this.givenBefore = null
    this.amount = ''
    showToast('捐赠成功')
    fetchUserInfo().catch(reportError)
  }

  private async send(points: number) {
    const given = await this.readGiven()
    try {
      await donateUnionPoints(this.unionId, points)
    } catch (error) {
      if (!(error instanceof ApiRefusal)) this.givenBefore = given
      if (!(await this.hasArrived())) throw error
    }
  }

  /** Whether the union has the points of a donation that got no answer: they must not be given twice. */
  private async hasArrived() {
    return this.givenBefore !== null && (await this.readGiven()) > this.givenBefore
  }

  private async readGiven() {
    return (await fetchUnionDetail(this.unionId)).unionsUser?.userPoint ?? 0
  }
}
