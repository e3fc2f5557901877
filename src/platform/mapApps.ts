import type { GeoPoint } from './coordinates'
import { links } from './links'
import type { MapApp } from './map'

type Way = (point: GeoPoint, title: string) => string

/** What opens a map app with the way to a point by car. */
const ways: [MapApp['kind'], Way][] = [
  [
    'amap',
    ({ latitude, longitude }, title) =>
      `amapuri://route/plan/?dlat=${latitude}&dlon=${longitude}&dname=${title}&dev=0&t=0`,
  ],
  [
    'baidu',
    ({ latitude, longitude }, title) =>
      `baidumap://map/direction?destination=name:${title}%7Clatlng:${latitude},${longitude}&coord_type=gcj02&mode=driving&src=andr.vornal846.user`,
  ],
  [
    'tencent',
    ({ latitude, longitude }, title) =>
      `qqmap://map/routeplan?type=drive&to=${title}&tocoord=${latitude},${longitude}`,
  ],
  ['google', ({ latitude, longitude }) => `google.navigation:q=${latitude},${longitude}&mode=d`],
]

const here = { latitude: 0, longitude: 0 }

export const mapAppSchemes = ways.map(([, way]) => new URL(way(here, '')).protocol)

export async function installedMapApps(): Promise<MapApp[]> {
  const isInstalled = await Promise.all(ways.map(([, way]) => links.canOpen(way(here, ''))))
  return ways.filter((_, index) => isInstalled[index]).map(([kind]) => ({ kind, name: kind }))
}

export async function openMapApp({ kind }: MapApp, point: GeoPoint, title: string) {
  const way = ways.find(([each]) => each === kind)?.[1]
  if (!way || !(await links.open(way(point, encodeURIComponent(title))))) throw new Error('打开地图应用失败')
}
