import { BaseController } from '@/framework/controllers/BaseController'
import { openPatrolPoint, openRepairReport } from '../routes'
import { fetchAssetInfo, type AssetInfo } from './assetInfo'

/** One asset, found by the code that hangs on it, with what the staff do there. */
export class MaintenanceAssetListController extends BaseController {
  asset: AssetInfo | null = null

  get assetCode() {
    return this.page.text('assetCode')
  }

  protected override async load() {
    this.asset = (await fetchAssetInfo(this.assetCode)) ?? this.asset
  }

  /** Something may have been reported or written down meanwhile. */
  override onPageVisibleAgain() {
    void this.loadAndMarkCompleted()
  }

  reportRepair() {
    return openRepairReport(this.asset?.assetCode ?? '')
  }

  inspect() {
    return openPatrolPoint(this.asset?.assetCode ?? '', this.page.text('taskId'))
  }
}
