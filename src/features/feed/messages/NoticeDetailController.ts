/*
 * Loads the notice whose `id` is in the page's parameters. Until then `notice` is a newly made
 * record.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { fetchNoticeBoardInfo, NoticeBoardItem } from '@/shared/notices'

export class NoticeDetailController extends BaseController {
  notice = NoticeBoardItem.make()

  protected override async load() {
    this.notice = await fetchNoticeBoardInfo(this.page.text('id'))
  }
}
