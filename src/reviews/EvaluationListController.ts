import { PagedListController } from '@/framework/controllers/PagedListController'
import { reportError } from '@/framework/reportError'
import { pagingQueryJson } from '@/data/paging'
import { ReviewedMerchant, type MerchantReview } from './reviewRecords'
import { fetchEvaluationPage, fetchReviewedMerchant } from './reviewRequests'
import { openEvaluationPublish } from './routes'

/** The reviews of a merchant's department, those of one tag at a time. */
export class EvaluationListController extends PagedListController<MerchantReview> {
  project = ReviewedMerchant.make()
  tagId: number | null = null
  private isTagChosen = false

  get canPublish() {
    return this.page.text('canPublish') === '1'
  }

  get tagIndex() {
    return this.project.tags.findIndex(({ id }) => id === this.tagId)
  }

  chooseTag(index: number) {
    this.tagId = this.project.tags[index].id
    this.isTagChosen = true
    return this.refreshSilentlyFromStart()
  }

  async publish() {
    await openEvaluationPublish(this.page.text('id'))
    if (this.page.isOpen) await this.loadList({ refresh: true })
  }

  /** A refresh begins with the department's first tag. The reviews also come when the tags don't. */
  protected override async beforeLoad() {
    if (this.pagingState.page === 1 && !this.isTagChosen) await this.loadProject().catch(reportError)
    this.isTagChosen = false
    return true
  }

  private async loadProject() {
    const { tagId } = this
    this.project = await fetchReviewedMerchant(this.page.text('id'))
    const [first] = this.project.tags
    if (first && this.tagId === tagId) this.tagId = first.id
  }

  protected async fetchPage() {
    const query = { incomeDeptId: this.page.text('id'), tagId: this.tagId }
    return (await fetchEvaluationPage(pagingQueryJson(this.pagingState, query), this.signal)).list
  }

  /** Guests may read on. */
  override onUserLogout() {
    void this.refreshSilentlyFromStart()
  }
}
