import { watch } from 'vue'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { QVScrollViewState as State } from '@/framework/enums'
import type { PostComment } from '../postRecords'
import { fetchCommentReplies, fetchPostComments } from './commentRequests'
import { isRemoved, noteThreads } from './commentThreads'

const withMore: State[] = [State.inactive, State.loading, State.loadError, State.networkError]

/** The comments on a post or, with a `threadId`, the answers below one of them: a few at a time, the oldest first. */
export class CommentListController extends PagedListController<PostComment> {
  protected readonly key = 'id'
  postId = ''
  threadId: string | null = null
  /** What the user has written here. */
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
    return !!this.items && withMore.includes(this.pagingState.state)
  }

  /** The user's own new comment stands at the end, and stays there when others come. */
  add(comment: PostComment) {
    this.written.push(comment)
    this.showWritten()
  }

  /** The first page takes the place of what has been written before it came. */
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
