import { BaseController } from '@/framework/controllers/BaseController'
import { apiPost } from '@/net/apiClient'
import { record, text } from '@/data/records'

const Information = record({ title: text, content: text })

const fetchInformation = (id: string) =>
  apiPost('/v1/information/getById', { data: { id }, read: (json) => Information.fromJson(json ?? {}) })

export class HtmlContentController extends BaseController {
  article = Information.make()

  protected override async load() {
    this.article = await fetchInformation(this.page.text('id'))
  }
}
