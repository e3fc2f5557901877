/*
 * Loads the write-off code for the page's order and holds its image. An unusable code leaves the
 * image empty and shows a toast.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { showToast } from '@/framework/overlays/toasts'
import { fetchWriteOffCode } from '@/shared/codes/writeOffCode'

const unusable = 0

export class CourseQrCodeController extends BaseController {
  /** In base64. */
  qrImage = ''

  protected override async load() {
    const { code, status } = await fetchWriteOffCode(this.page.text('orderNo'))
    this.qrImage = status === unusable ? '' : (code ?? '')
    if (status === unusable) showToast('当前二维码不可用')
  }
}
