import { showSuccessToast } from '@/framework/overlays/toasts'
import { UnionCreateController } from './UnionCreateController'

/** Changes what a union calls itself. Its licence and its rights stay as they are. */
export class UnionBasicInfoEditController extends UnionCreateController {
  protected override get id() {
    return this.page.text('unionId')
  }

  protected override async send() {
    await super.send()
    showSuccessToast('保存成功')
  }
}
