import { Refusal } from '../routes.ts'

const asset = (assetCode: string, assetName: string, category: string, location: string) => ({
  id: `asset-${assetCode}`,
  assetCode,
  assetName,
  assetCategoryFullName: category,
  companyName: '澄川里物业服务中心',
  location,
  photoPath: location.startsWith('地下') ? '' : `/api/picture/320x200-asset${assetCode}`,
})

/** Every asset can be a point of a patrol. Its code is the number of the point. */
export const assets = [
  asset('PUMP01', '1 号排污泵', '给排水设备/水泵', '地下二层泵房'),
  asset('PUMP02', '2 号生活水泵', '给排水设备/水泵', '地下二层泵房'),
  asset('LIFT03', '三号楼西侧客梯', '电梯/乘客电梯', '三号楼'),
  asset('DOOR01', '南门车行道闸', '安防设备/道闸', '南门'),
  asset('FIRE07', '七号楼屋顶消防水箱及液位报警装置（含稳压泵两台）', '消防设施/水箱', '七号楼屋顶'),
  asset('LAMP12', '河边步道路灯', '照明/庭院灯', '河边步道'),
]

export const hydrants = Array.from({ length: 60 }, (_, index) => {
  const [building, floor] = [Math.floor(index / 20) + 1, (index % 20) + 1]
  const code = `HYD${building}${String(floor).padStart(2, '0')}`
  return asset(code, `${building} 号楼 ${floor} 层消火栓`, '消防设施/消火栓', `${building} 号楼 ${floor} 层`)
})

/** `key` is a code or an id. */
export function findAsset(key: unknown) {
  const asset = [...assets, ...hydrants].find(({ id, assetCode }) => assetCode === key || id === key)
  if (!asset) throw new Refusal(500, '资产不存在')
  return asset
}
