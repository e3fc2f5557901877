import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import type { PageQuery } from '@/data/paging'
import { ReviewedMerchant, type MerchantReview } from './reviewRecords'
import { fetchEvaluationPage, fetchReviewedMerchant } from './reviewRequests'
import { openEvaluationPublish } from './routes'

/** The reviews of a merchant's department, those of one tag at a time. */
export class EvaluationListController extends PagedListController<MerchantReview> {
  protected readonly key = null
  /** The id of the chosen tag; none before the department has told its tags. */
  override filter: number | null = null
  project = ReviewedMerchant.make()
  /** Named by the page, unless it is given. A shop without one has "". */
  department!: string

  override onInit() {
    this.department ??= this.page.text('id')
  }

  get canPublish() {
    return this.page.text('canPublish') === '1'
  }

  get tagIndex() {
    return this.project.tags.findIndex(({ id }) => id === this.filter)
  }

  chooseTag(index: number) {
    return this.choose(this.project.tags[index].id)
  }

  publish() {
    void openEvaluationPublish(this.department)
  }

  protected override watches(): Marker[] {
    return ['reviews']
  }

  /** The list begins with the department's first tag. The reviews also come when the tags don't. */
  protected override async beforeLoad() {
    await this.renewProject()
    this.filter ??= this.project.tags[0]?.id ?? null
    return true
  }

  /** What the department tells of its reviews comes with each refresh, but not for the next page or another tag. */
  protected async renewProject() {
    if (this.pagingState.page > 1 || (this.project.id && !this.items)) return
    this.project = (await fetchReviewedMerchant(this.department).catch(reportError)) ?? this.project
  }

  protected override query() {
    return { incomeDeptId: this.department, tagId: this.filter }
  }

  protected fetchPage(query: PageQuery) {
    return fetchEvaluationPage(query)
  }
}
