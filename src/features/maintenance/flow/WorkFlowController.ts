import { StaffPageController } from '../StaffPageController'
import { fetchAssetLogs, type AssetLogEntry } from './taskLog'

export class WorkFlowController extends StaffPageController {
  history: AssetLogEntry[] = []

  protected override async load() {
    this.history = await fetchAssetLogs(this.page.text('id'))
  }
}
