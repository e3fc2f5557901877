import { formatDate } from '@/data/dates'
import type { PageQuery } from '@/data/paging'
import type { Day } from '@/framework/calendar/calendarMonths'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import type { ZoneInfo } from '@/shared/zoneInfo'
import { fetchZonePage } from './venueRequests'

export class ZoneListController extends PagedListController<ZoneInfo> {
  protected readonly key = 'id'
  /** An empty date lists the venues of all days. */
  override filter: Record<string, LabelValueOption['value']> = { scene: 0, peoples: '', date: '', name: '' }
  private hasFetched = false

  get day(): Day {
    return String(this.filter.date || formatDate(new Date()))
  }

  protected override query() {
    return this.filter
  }

  /** The cached page may belong to other filters, so it is only shown during the first request. */
  protected fetchPage(query: PageQuery) {
    const page = fetchZonePage(query, query.currentPage === 1 ? 'keep' : undefined)
    if (this.hasFetched) return page
    this.hasFetched = true
    return this.withCachedRows(() => fetchZonePage(null, 'only').then(({ list }) => list), page)
  }

  chooseDay(date: Day) {
    return this.choose({ ...this.filter, date })
  }

  search(name: string) {
    return this.choose({ ...this.filter, name })
  }
}
