import { BaseController } from '@/framework/controllers/BaseController'
import { fetchPostDetail } from '../detail/postRequests'
import type { Post } from '../postRecords'

/** Loads when the video is first shown, not when the controller is created. */
export class VideoPostController extends BaseController {
  post!: Post

  override onReady() {}

  protected override async load() {
    this.post = await fetchPostDetail(this.post.id ?? '')
  }
}
