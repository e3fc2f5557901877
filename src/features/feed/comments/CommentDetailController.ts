import { BaseController } from '@/framework/controllers/BaseController'
import { addComments } from '../postCounts'
import type { PostComment } from '../postRecords'
import { fetchSingleComment } from './commentRequests'
import { noteThreads, repliesTo } from './commentThreads'

export class CommentDetailController extends BaseController {
  comment: PostComment | null = null

  get postId() {
    return this.page.text('postsId')
  }

  protected override async load() {
    const id = this.page.text('commentId')
    const comment = await fetchSingleComment(id, this.postId)
    // Others have answered since the post was loaded.
    const known = repliesTo(id)
    if (known !== null) addComments(this.postId, (comment.replies ?? 0) - known)
    noteThreads([comment])
    this.comment = comment
  }
}
