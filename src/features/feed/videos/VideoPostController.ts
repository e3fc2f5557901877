import { BaseController } from '@/framework/controllers/BaseController'
import { fetchPostDetail } from '../detail/postRequests'
import type { Post } from '../postRecords'

/** A post among others; it loads once it has come into view. */
export class VideoPostController extends BaseController {
  post!: Post

  override onReady() {}

  protected override async load() {
    this.post = await fetchPostDetail(this.post.id ?? '')
  }
}
