import { parseIntOrNull } from '@/data/values'
import { BaseController } from '@/framework/controllers/BaseController'
import { markActivitiesAndUnionsChanged, markUserInfoChanged } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { sendOnce } from '@/framework/sendOnce'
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
  /** What the union had from the user before the first try from this page, until an answer comes. */
  private before: number | null = null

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
      await this.send(points)
    } finally {
      this.isSending = false
      // Without an answer the points may have arrived all the same.
      markActivitiesAndUnionsChanged()
      markUserInfoChanged()
      fetchUserInfo().catch(reportError)
    }
    this.before = null
    this.amount = ''
    showToast('捐赠成功')
  }

  /** The union knows only how much it has from the user in all: that tells whether an earlier donation has arrived. */
  private async send(points: number) {
    const given = (await fetchUnionDetail(this.unionId)).unionsUser?.userPoint ?? 0
    const { before } = this
    await sendOnce<unknown>({
      thing: `points for union ${this.unionId}`,
      content: points,
      send: () => {
        this.before ??= given
        return donateUnionPoints(this.unionId, points)
      },
      look: async () => {
        if (given === (before ?? 0)) return []
        if (before === null) return [{ says: `你共向工会捐赠了${given}积分` }]
        const arrived = given - before
        return [{ content: arrived === points ? points : undefined, says: `刚才已向工会捐赠${arrived}积分` }]
      },
      again: `再捐赠${points}积分`,
    })
  }
}
