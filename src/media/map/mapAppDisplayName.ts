import type { MapApp } from '@/platform/map'

const names: { [kind in MapApp['kind']]?: string } = {
  apple: '苹果地图',
  google: '谷歌地图',
  amap: '高德地图',
  baidu: '百度地图',
  tencent: '腾讯地图',
}

export const mapAppDisplayName = ({ kind, name }: MapApp) => names[kind] ?? name
