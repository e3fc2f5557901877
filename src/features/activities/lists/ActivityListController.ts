import { PagedListController } from '@/framework/controllers/PagedListController'
import type { Day } from '@/framework/calendar/calendarMonths'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { reportError } from '@/framework/reportError'
import type { Activity } from '@/shared/activities/activityRecords'
import { fetchActivityListPage } from '../activityRequests'
import { fetchActivityTypes } from './activityTypes'

const any = -1
const prices = [
  { label: '全部', value: any, groupTitle: '所有价格' },
  { label: '付费', value: 0 },
  { label: '免费', value: 1 },
]

/** Filters from the page's input, which the user can't change. */
const limits = ['communityId', 'businessType', 'targetIds']

export class ActivityListController extends PagedListController<Activity> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchActivityListPage
  override filter = {
    choices: { businessType: any, free: any } as Record<string, LabelValueOption['value']>,
    day: null as Day | null,
  }
  private types: LabelValueOption[] = []

  get menus(): Record<string, LabelValueOption[]> {
    const kinds = [{ label: '全部', value: any, groupTitle: '所有类别' }, ...this.types]
    return { ...(!this.hasGivenKind && { businessType: kinds }), free: prices }
  }

  private get hasGivenKind() {
    return 'communityId' in this.page.input || 'businessType' in this.page.input
  }

  protected override query() {
    const { choices, day } = this.filter
    const given = limits.filter((key) => key in this.page.input)
    return {
      ...choices,
      queryDate: day ?? '',
      ...Object.fromEntries(given.map((key) => [key, this.page.text(key)])),
    }
  }

  protected override async beforeLoad() {
    if (!this.hasGivenKind && !this.types.length) this.loadTypes().catch(reportError)
    return true
  }

  private async loadTypes() {
    this.types = await fetchActivityTypes()
  }

  chooseMenus(choices: this['filter']['choices']) {
    return this.choose({ ...this.filter, choices })
  }

  async chooseDay(day: Day | null) {
    if (day !== this.filter.day) await this.choose({ ...this.filter, day })
  }

  /** Updates the number of sign-ups. */
  override onPageVisibleAgain() {
    void this.refreshSilentlyFromStart()
  }
}
