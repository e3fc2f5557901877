/*
 * Knows the link with which each map app starts a route. The same table serves to list the
 * schemes, to find the installed apps and to open one of them.
 */
import type { GeoPoint } from './coordinates'
import { links } from './links'
import type { MapApp } from './map'

type RouteLink = (point: GeoPoint, title: string) => string

const routeLinks: [MapApp['kind'], RouteLink][] = [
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

/**
 * For links that are only built or checked, but not opened.
 */
const here = { latitude: 0, longitude: 0 }

/**
 * With the colon, such as "baidumap:".
 */
export const mapAppSchemes = routeLinks.map(([, routeLink]) => new URL(routeLink(here, '')).protocol)

export async function installedMapApps(): Promise<MapApp[]> {
  // `Promise.all` keeps the order, so each answer has the index of its app.
  const isInstalled = await Promise.all(routeLinks.map(([, routeLink]) => links.canOpen(routeLink(here, ''))))
  return routeLinks.filter((_, index) => isInstalled[index]).map(([kind]) => ({ kind, name: kind }))
}

export async function openMapApp({ kind }: MapApp, point: GeoPoint, title: string) {
  const routeLink = routeLinks.find(([each]) => each === kind)?.[1]
  // Encodes the title, because "A&B" would otherwise end the link's parameter after "A". Kinds
  // without a link, such as "apple", fail like an app that doesn't open.
  if (!routeLink || !(await links.open(routeLink(point, encodeURIComponent(title)))))
    throw new Error('打开地图应用失败')
}
