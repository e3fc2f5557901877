import { showSuccessToast } from '@/framework/overlays/toasts'
import { UnionCreateController } from './UnionCreateController'

/** Sends licence and rights unchanged. */
export class UnionBasicInfoEditController extends UnionCreateController {
  protected override get id() {
    return this.page.text('unionId')
  }

  protected override async send() {
    await super.send()
    showSuccessToast('保存成功')
  }
}
