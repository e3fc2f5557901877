import { BaseController } from '@/framework/controllers/BaseController'
import { apiPost } from '@/net/apiClient'
import { lenient, record, text, type RecordOf } from '@/data/records'

const NoticeBoardEntry = record({ title: lenient(text), createTime: lenient(text), content: lenient(text) })
type NoticeBoardEntry = RecordOf<typeof NoticeBoardEntry>

/** One entry of the neighbourhood's notice board. */
export class NoticeDetailController extends BaseController {
  notice = NoticeBoardEntry.make()

  protected override async load() {
    const id = this.page.text('id')
    this.notice = await apiPost('/v1/noticeboard/info', { data: { id }, read: NoticeBoardEntry })
  }
}
