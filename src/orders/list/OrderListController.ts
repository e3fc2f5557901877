import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { QVScrollViewState as State } from '@/framework/enums'
import { isJsonMap } from '@/data/json'
import type { PageQuery } from '@/data/paging'
import { cancelOrder, deleteOrder, refundOrder } from '../orderActions'
import { OrderStatus } from '../orderStatus'
import { openOrderDetail, OrderType } from '../orderTypes'
import { fetchTotalOrders, type TotalOrderRow } from './totalOrders'

const { activity, restaurant, scenic, zone, takeout, goods, dineIn } = OrderType
const orderTypes = [activity, restaurant, scenic, zone, takeout, goods, dineIn]

/** The orders of one tab, for as long as it is shown. */
export class OrderListController extends PagedListController<TotalOrderRow> {
  protected readonly key = 'orderNo'
  /** What the server calls the tab; "" for all orders. */
  summaryState = ''
  /** Rows that are still shown although their orders have changed into another tab. */
  private readonly departed = new WeakSet<TotalOrderRow>()

  protected override watches(): Marker[] {
    return ['paidLists']
  }

  protected override query() {
    const { communityId, businessType = null } = this.page.input
    const community = communityId == null ? {} : { communityId, businessType }
    return { orderTypes, summaryState: this.summaryState, ...community }
  }

  protected fetchPage(query: PageQuery) {
    return fetchTotalOrders(query)
  }

  async cancel(row: TotalOrderRow) {
    if (await cancelOrder(row)) this.change(row, OrderStatus.cancelled)
  }

  async refund(row: TotalOrderRow) {
    if (await refundOrder(row)) this.change(row, OrderStatus.refunding)
  }

  async delete(row: TotalOrderRow) {
    if (await deleteOrder(row.orderNo)) this.takeOut(row)
  }

  /** The order's own page tells when it has deleted it. */
  async open(row: TotalOrderRow) {
    const result = await openOrderDetail(row)
    if (isJsonMap(result) && result.type === 'delete') this.takeOut(row)
  }

  /** The row stays where it is, even if the order now belongs to another tab. */
  private change({ orderNo }: TotalOrderRow, state: number) {
    const row = this.find(orderNo)
    if (!row) return
    row.originState = state
    if (this.summaryState) {
      this.departed.add(row)
      this.missing++
    }
    this.overtakeRefresh()
  }

  private takeOut({ orderNo }: TotalOrderRow) {
    const taken = this.find(orderNo)
    if (!taken) return
    this.changeItems(this.items!.filter((row) => row !== taken))
    if (this.departed.has(taken)) this.missing--
    this.overtakeRefresh()
  }

  /** A reload may have put another row in the place of the one that was tapped. */
  private find(orderNo: string | null) {
    return this.items?.find((row) => row.orderNo === orderNo)
  }

  /** An answer that is on its way may still show the order as it was. */
  private overtakeRefresh() {
    const { state } = this.pagingState
    if (state === State.refreshing || state === State.silentRefreshing) void this.refreshSilentlyFromStart()
  }
}
