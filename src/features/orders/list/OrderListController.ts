import type { PageQuery } from '@/data/paging'
import { now, type Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { deleteOrder } from '../orderActions'
import { orderChangeSince } from '../orderChanges'
import { OrderType } from '../orderTypes'
import { fetchTotalOrders, type TotalOrderRow } from './totalOrders'

const { activity, restaurant, scenic, zone, takeout, goods, dineIn } = OrderType
const orderTypes = [activity, restaurant, scenic, zone, takeout, goods, dineIn]

/** The orders of one tab, for as long as it is shown. */
export class OrderListController extends PagedListController<TotalOrderRow> {
  protected readonly key = 'orderNo'
  /** What the server calls the tab; "" for all orders. */
  summaryState = ''
  /** When each row was asked for. */
  private readonly rowsFrom = new Map<string | null, number>()
  /** Rows that are still shown although their orders now belong to another tab. */
  private readonly departed = new Set<string | null>()

  /** An order that the user has changed keeps its row: only payments make the list load again. */
  protected override watches(): Marker[] {
    return ['paidLists']
  }

  protected override query() {
    const { communityId, businessType = null } = this.page.input
    const community = communityId == null ? {} : { communityId, businessType }
    return { orderTypes, summaryState: this.summaryState, ...community }
  }

  protected override async beforeLoad() {
    const isNews = (row: TotalOrderRow) =>
      !this.departed.has(row.orderNo) && this.stateOf(row) !== row.originState
    const gone = this.summaryState ? (this.items ?? []).filter(isNews) : []
    gone.forEach(({ orderNo }) => this.departed.add(orderNo))
    this.noteDeparted(gone.length)
    return true
  }

  protected async fetchPage(query: PageQuery) {
    const askedAt = now()
    const page = await fetchTotalOrders(query)
    page.list.forEach(({ orderNo }) => this.rowsFrom.set(orderNo, askedAt))
    return { ...page, list: page.list.filter(this.isThere) }
  }

  private changeOf(orderNo: string | null) {
    return orderChangeSince(orderNo, this.rowsFrom.get(orderNo) ?? 0)
  }

  private readonly isThere = ({ orderNo }: TotalOrderRow) => this.changeOf(orderNo) !== 'deleted'

  /** Where an order stands now. */
  stateOf({ orderNo, originState }: TotalOrderRow) {
    const change = this.changeOf(orderNo)
    return typeof change === 'number' ? change : originState
  }

  async delete({ orderNo }: TotalOrderRow) {
    if (await deleteOrder(orderNo)) this.dropDeleted()
  }

  /** An order may have been deleted on its own page. */
  override onPageVisibleAgain() {
    this.dropDeleted()
    super.onPageVisibleAgain()
  }

  private dropDeleted() {
    if (!this.items?.some((row) => !this.isThere(row))) return
    this.changeItems(this.items.filter(this.isThere))
  }
}
