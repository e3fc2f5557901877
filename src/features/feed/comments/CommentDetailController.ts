import { BaseController } from '@/framework/controllers/BaseController'
import { whenGone } from '@/net/whenGone'
import { addComments } from '../postCounts'
import { PostComment } from '../postRecords'
import { fetchSingleComment } from './commentRequests'
import { noteThreads, repliesTo } from './commentThreads'
import { takeAway } from './writeComment'

export class CommentDetailController extends BaseController {
  comment: PostComment | null = null

  get postId() {
    return this.page.text('postsId')
  }

  protected override async load() {
    const id = this.page.text('commentId')
    const comment = await whenGone(fetchSingleComment(id, this.postId), () => {
      if (repliesTo(id) !== null) takeAway(this.postId, PostComment.make({ id }))
    })
    // Others have answered since the post was loaded.
    const known = repliesTo(id)
    if (known !== null) addComments(this.postId, (comment.replies ?? 0) - known)
    noteThreads([comment])
    this.comment = comment
  }
}
