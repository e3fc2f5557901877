import { BaseController } from '@/framework/controllers/BaseController'
import { whenGone } from '@/net/whenGone'
import { PostComment } from '../postRecords'
import { fetchSingleComment } from './commentRequests'
import { noteThreads, repliesTo, threadLoadedAt } from './commentThreads'
import { countComments } from './countComments'
import { dropDeletedComment } from './writeComment'

export class CommentDetailController extends BaseController {
  comment: PostComment | null = null

  get postId() {
    return this.page.text('postsId')
  }

  protected override async load() {
    const id = this.page.text('commentId')
    const comment = await whenGone(fetchSingleComment(id, this.postId), () => {
      if (repliesTo(id) !== null) dropDeletedComment(this.postId, PostComment.make({ id }))
    })
    const known = repliesTo(id)
    // Others have replied since the thread was loaded.
    if (known !== null) countComments(this.postId, (comment.replies ?? 0) - known, threadLoadedAt({ id }))
    noteThreads([comment])
    this.comment = comment
  }
}
