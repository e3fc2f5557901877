import { asT, id } from '@/data/records'
import { isJsonMap } from '@/data/json'
import { openGroupConversation } from '@/features/chat/routes'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { apiPost } from '@/net/apiClient'
import { OrderType } from '@/features/orders/orderTypes'
import { placeOrder } from '@/features/orders/placing/placeOrder'
import { fetchPayState } from '@/features/wallet/payments'
import { openCashier } from '@/features/wallet/routes'
import { CourseInfo, fetchCourseInfo } from '../courseRecords'
import { openMySchool } from '../routes'
import EnrolSuccessDialog from './EnrolSuccessDialog.vue'

const createCourseOrder = (data: object) =>
  apiPost('/v2/course/order/createOrder', { data, showLoading: true })

interface CourseOrder {
  orderNo: string
  /** Where those who take the course talk; "" for nowhere. An order that was found again comes without it. */
  groupId: string | null
}

const paid = 1

/** Takes a place in a course, and pays for it. */
export class SchoolEnterController extends RouteAwareController {
  course = CourseInfo.make()
  /** Has been at the cashier, and wasn't paid when the user came back. */
  private unpaid: CourseOrder | null = null

  protected override async load() {
    this.course = await fetchCourseInfo(this.page.text('id'))
  }

  /** Guests may open the page, but an order belongs to who has placed it. */
  override onUserLogout() {
    this.unpaid = null
  }

  /**
   * A payment can arrive after the user has come back from it, or be made on another phone: so it is looked for before
   * anything is ordered.
   */
  async enrol() {
    if (this.unpaid && (await this.isPaid(this.unpaid))) return this.celebrate(this.unpaid.groupId)
    const { id: courseId, price } = this.course
    await this.load()
    if (!this.page.isOpen) return
    if (this.course.joined) return this.celebrate(null)

    const purchase = {
      orderType: OrderType.course,
      things: [{ courseId }],
      body: { courseId, joinNumber: 1 },
      content: { courseId },
      amount: price ?? 0,
    }
    const { orderNo, isPay, amount, answer } = await placeOrder(purchase, createCourseOrder)
    const groupId = isJsonMap(answer) ? (asT(id, answer.imGroupId) ?? '') : (this.unpaid?.groupId ?? null)
    const order = { orderNo: orderNo ?? '', groupId }
    if (isPay === false) return this.celebrate(order.groupId)

    this.unpaid = order
    if (!this.page.isOpen) return
    await openCashier(order.orderNo, { amount })
    // A sign-out has closed the cashier.
    if (!this.unpaid) return
    if (await this.isPaid(order)) await this.celebrate(order.groupId)
  }

  private async isPaid({ orderNo }: CourseOrder) {
    return (await fetchPayState(orderNo, { showLoading: true })).payStatus === paid
  }

  /** Nobody comes back from here to enrol again. */
  private async celebrate(knownGroup: string | null) {
    markCoursesChanged()
    if (knownGroup === null) await this.load().catch(reportError)
    const groupId = knownGroup ?? this.course.imGroupChat?.groupId
    if (!this.page.isOpen) return
    const wantsToTalk = await pages.show(EnrolSuccessDialog).result
    if (!this.page.isOpen) return
    if (wantsToTalk && groupId) {
      void openGroupConversation({ groupId })
      this.page.close()
    } else void openMySchool('0', { inPlaceOf: this.page })
  }
}
