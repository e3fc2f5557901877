import { watch } from 'vue'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState as State } from '@/framework/loadingStates'
import type { PostComment } from '../postRecords'
import { fetchCommentReplies, fetchPostComments } from './commentRequests'
import { isRemoved, noteThreads } from './commentThreads'

const statesWithMore: State[] = [State.inactive, State.loading, State.loadError, State.networkError]

/** The comments on a post or, with a `threadId`, the replies to one of them. The oldest come first. */
export class CommentListController extends PagedListController<PostComment> {
  protected readonly key = 'id'
  postId = ''
  threadId: string | null = null
  private readonly written: PostComment[] = []
  hasLoaded = false

  override onInit() {
    watch(
      () => this.items?.some(isRemoved),
      (someAre) => someAre && this.changeItems(this.items!.filter((comment) => !isRemoved(comment))),
    )
  }

  protected async fetchPage() {
    const { postId, threadId } = this
    const { cursor } = this.pagingState
    const request = threadId
      ? fetchCommentReplies(cursor, postId, threadId)
      : fetchPostComments(postId, cursor)
    const page = await request
    noteThreads(page.list)
    return page
  }

  get hasMore() {
    return !!this.items && statesWithMore.includes(this.pagingState.state)
  }

  add(comment: PostComment) {
    this.written.push(comment)
    this.showWritten()
  }

  /** The first page replaces all rows, so comments that were sent earlier are added again. */
  protected override async afterLoad() {
    this.hasLoaded = true
    this.showWritten()
  }

  private showWritten() {
    const items = this.items ?? []
    const missing = this.written.filter(
      (comment) => !isRemoved(comment) && !items.some(({ id }) => id === comment.id),
    )
    if (missing.length) this.changeItems([...items, ...missing])
  }
}
