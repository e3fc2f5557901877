import { BaseController } from '@/framework/controllers/BaseController'
import type { PostComment } from '../postRecords'
import { fetchSingleComment } from './commentRequests'
import { noteThreads } from './commentThreads'

export class CommentDetailController extends BaseController {
  comment: PostComment | null = null

  get postId() {
    return this.page.text('postsId')
  }

  protected override async load() {
    this.comment = await fetchSingleComment(this.page.text('commentId'), this.postId)
    noteThreads([this.comment])
  }
}
