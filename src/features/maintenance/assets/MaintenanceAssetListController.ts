import { openPatrolPoint, openRepairReport } from '../routes'
import { StaffPageController } from '../StaffPageController'
import { fetchAssetInfo, type AssetInfo } from './assetInfo'

/** Shows a single asset, found by its code. */
export class MaintenanceAssetListController extends StaffPageController {
  asset: AssetInfo | null = null

  get assetCode() {
    return this.page.text('assetCode')
  }

  protected override async load() {
    this.asset = (await fetchAssetInfo(this.assetCode)) ?? this.asset
  }

  reportRepair() {
    return openRepairReport(this.asset?.assetCode ?? '')
  }

  inspect() {
    return openPatrolPoint(this.asset?.assetCode ?? '', this.page.text('taskId'))
  }
}
