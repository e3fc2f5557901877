import { asT } from '@/data/records'
import { openGroupConversation } from '@/features/chat/routes'
import { RouteAwareController } from '@/framework/controllers/BaseController'
import { markCoursesChanged } from '@/framework/controllers/dataChanged'
import { pages } from '@/framework/navigation/pageStack'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { apiPost } from '@/net/apiClient'
import { canBePaid, findPayState, isPaid } from '@/features/wallet/payments'
import { openCashier } from '@/features/wallet/routes'
import { CourseInfo, fetchCourseInfo } from '../courseRecords'
import { openMySchool } from '../routes'
import EnrolSuccessDialog from './EnrolSuccessDialog.vue'
import { CourseOrder, orderKey, unpaidOrders } from './unpaidOrders'

const createCourseOrder = (courseId: string) =>
  apiPost('/v2/course/order/createOrder', {
    data: { courseId, joinNumber: 1 },
    showLoading: true,
    read: (json) => asT(CourseOrder, json) ?? CourseOrder.make(),
  })

export class SchoolEnterController extends RouteAwareController {
  course = CourseInfo.make()

  protected override async load() {
    this.course = await fetchCourseInfo(this.page.text('id'))
  }

  private get orderKey() {
    return orderKey(this.page.text('id'))
  }

  private get unpaid() {
    return unpaidOrders.get(this.orderKey)
  }

  /** Checks for a payment first: one can be confirmed late, or be made on another phone. */
  async enrol() {
    const last = this.unpaid && (await this.fetchState(this.unpaid))
    if (last && isPaid(last)) return this.celebrate(this.unpaid?.imGroupId)
    // The page keeps the price that it has shown, so that the cashier asks about a higher one.
    const { joined, imGroupChat } = await fetchCourseInfo(this.page.text('id'))
    if (!this.page.isOpen) return
    if (joined) return this.celebrate(imGroupChat?.groupId)

    const order = (last && canBePaid(last) && this.unpaid) || (await this.placeOrder())
    if (order.isPay === false) return this.celebrate(order.imGroupId)
    const key = this.orderKey
    unpaidOrders.set(key, order)
    if (!this.page.isOpen) return
    await openCashier(order.orderNo ?? '', { amount: this.course.price ?? 0 })
    // A sign-out closes the cashier, and the next user has no such order.
    if (this.orderKey !== key) return
    if (isPaid(await this.fetchState(order))) await this.celebrate(order.imGroupId)
  }

  /** The server has no list of course orders, so only a free enrolment can be found after a lost response. */
  private placeOrder() {
    const id = this.page.text('id')
    return sendUnlessThere(['course order', id], {
      send: () => createCourseOrder(id),
      async find() {
        const { joined, imGroupChat } = await fetchCourseInfo(id)
        return joined ? CourseOrder.make({ isPay: false, imGroupId: imGroupChat?.groupId }) : null
      },
    })
  }

  private fetchState({ orderNo }: CourseOrder) {
    return findPayState(orderNo ?? '', { showLoading: true })
  }

  /** Leaves the page, so that the back key doesn't return to the enrolment. */
  private async celebrate(groupId: string | null | undefined) {
    unpaidOrders.delete(this.orderKey)
    markCoursesChanged()
    if (!this.page.isOpen) return
    const wantsToTalk = await pages.show(EnrolSuccessDialog).result
    if (!this.page.isOpen) return
    if (wantsToTalk && groupId) {
      void openGroupConversation({ groupId })
      this.page.close()
    } else void openMySchool('0', { inPlaceOf: this.page })
  }
}
