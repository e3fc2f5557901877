import { BaseController } from '@/framework/controllers/BaseController'
import { storedPictures, type EditorPicture } from '@/media/grids/EditorPicture'
import { apiPost } from '@/net/apiClient'
import { showLoading } from '@/framework/overlays/loading'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { showToast } from '@/framework/overlays/toasts'

const fetchReportTypes = () =>
  apiPost('/v1/openim/report/queryType', {
    data: {},
    read: (types) => (Array.isArray(types) ? types.map(String) : []),
  })

interface Report {
  businessType: string
  businessId: string
  typeDesc: string
  describe: string
  imageEvidence: string
}

const postReport = (report: Report) =>
  sendUnlessThere(['report', report], {
    send: () => apiPost('/v1/openim/report/add', { data: report }),
    doubt: '没有收到确认，举报可能已经提交',
  })

export class UserReportController extends BaseController {
  reportTypes: string[] = []
  selectedType: string | null = null
  description = ''
  pictures: EditorPicture[] = []

  protected override async load() {
    this.reportTypes = await fetchReportTypes()
  }

  async submitReport() {
    if (this.selectedType === null) return showToast('请选择举报类型')
    if (!this.description) return showToast('请输入举报描述')
    const pictures = await storedPictures(() => this.pictures)
    const report = {
      businessType: this.page.text('type'),
      businessId: this.page.text('id'),
      typeDesc: this.selectedType,
      describe: this.description,
      imageEvidence: pictures.map(({ pictureUrl }) => pictureUrl).join(),
    }
    await postReport(report).finally(showLoading(null, this.page))
    showToast('提交成功')
    this.page.close()
  }
}
