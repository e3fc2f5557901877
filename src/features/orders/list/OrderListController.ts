import type { PageQuery } from '@/data/paging'
import { now, type Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { deleteOrder } from '../orderActions'
import { orderChangeSince } from '../orderChanges'
import { OrderType } from '../orderTypes'
import { fetchTotalOrders, type TotalOrderRow } from './totalOrders'

const { activity, restaurant, scenic, zone, takeout, goods, dineIn } = OrderType
const orderTypes = [activity, restaurant, scenic, zone, takeout, goods, dineIn]

export class OrderListController extends PagedListController<TotalOrderRow> {
  protected readonly key = 'orderNo'
  /** The server's code for the tab; "" for all orders. */
  summaryState = ''
  /** Start of the request that returned each row, keyed by order number. */
  private readonly requestedAt = new Map<string | null, number>()
  /** Numbers of orders that are still shown but belong to another tab now. */
  private readonly departed = new Set<string | null>()

  /** Other changes update the rows without a reload. */
  protected override watches(): Marker[] {
    return ['paidLists', 'absence']
  }

  protected override query() {
    const { communityId, businessType = null } = this.page.input
    const community = communityId == null ? {} : { communityId, businessType }
    return { orderTypes, summaryState: this.summaryState, ...community }
  }

  protected override async beforeLoad() {
    const hasLeft = (row: TotalOrderRow) =>
      !this.departed.has(row.orderNo) && this.stateOf(row) !== row.originState
    const gone = this.summaryState ? (this.items ?? []).filter(hasLeft) : []
    gone.forEach(({ orderNo }) => this.departed.add(orderNo))
    this.noteDeparted(gone.length)
    return true
  }

  protected async fetchPage(query: PageQuery) {
    const startedAt = now()
    const page = await fetchTotalOrders(query)
    page.list.forEach(({ orderNo }) => this.requestedAt.set(orderNo, startedAt))
    return { ...page, list: page.list.filter(this.isThere) }
  }

  private changeOf(orderNo: string | null) {
    return orderChangeSince(orderNo, this.requestedAt.get(orderNo) ?? 0)
  }

  private readonly isThere = ({ orderNo }: TotalOrderRow) => this.changeOf(orderNo) !== 'deleted'

  stateOf({ orderNo, originState }: TotalOrderRow) {
    const change = this.changeOf(orderNo)
    return typeof change === 'number' ? change : originState
  }

  async delete({ orderNo }: TotalOrderRow) {
    if (await deleteOrder(orderNo)) this.dropDeleted()
  }

  /** The user may have deleted an order on its detail page. */
  override onPageVisibleAgain() {
    this.dropDeleted()
    super.onPageVisibleAgain()
  }

  private dropDeleted() {
    if (!this.items?.some((row) => !this.isThere(row))) return
    this.changeItems(this.items.filter(this.isThere))
  }
}
