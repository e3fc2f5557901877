import { BaseController } from '@/framework/controllers/BaseController'
import { fetchAssetLogs, type AssetLogEntry } from './taskLog'

export class WorkFlowController extends BaseController {
  history: AssetLogEntry[] = []

  protected override async load() {
    this.history = await fetchAssetLogs(this.page.text('id'))
  }
}
