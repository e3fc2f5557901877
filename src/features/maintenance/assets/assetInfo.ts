import { lenientAuthorship } from '@/data/authorship'
import { each, lenient, record, text, whole, type RecordOf } from '@/data/records'
import { apiPost } from '@/net/apiClient'
import { maintenanceUrl } from '../maintenanceService'

/** Equipment that the staff maintain, such as a pump or a lift. */
export const AssetInfo = record({
  ...lenientAuthorship,
  ...each(
    lenient(text),
    'areaFullName',
    'areaId',
    'areaName',
    'assetCategory',
    'assetCategoryFullName',
    'assetCategoryName',
    'assetCode',
    'assetName',
    'companyId',
    'companyName',
    'departmentId',
    'id',
    'location',
    'managerId',
    'modelNumber',
    'photoPath',
    'purchaseDate',
    'remarks',
    'serialNumber',
    'source',
    'statusName',
    'storeId',
    'unit',
    'usageCompany',
    'userId',
  ),
  ...each(lenient(whole), 'amount', 'status', 'usagePeriod'),
})
export type AssetInfo = RecordOf<typeof AssetInfo>

export const fetchAssetInfo = (assetCode: string) =>
  apiPost(maintenanceUrl('/v2/assetInfo/detailByCode'), { data: { assetCode }, read: AssetInfo.read })
