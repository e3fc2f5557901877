import { routes } from '@/framework/navigation/routes'
import { showToast } from '@/net/overlay'

const [map, scanner] = routes(
  { path: '/map', page: () => import('./map/MapPage.vue') },
  { path: '/scanCode', page: () => import('./scanning/ScanCodePage.vue') },
)
export const mediaRoutes = [map, scanner]

/** Shows a place, in GCJ-02, and the way there. Of some, nobody has entered where on the map they are. */
export function openPlaceOnMap(lat: unknown, lon: unknown) {
  if (Number(lat) && Number(lon)) void map.open({ type: 'normal', lat, lon })
  else showToast('该地点没有坐标')
}

export const openPlacePicker = () => map.open({ type: 'poi' })
export const openScanner = () => scanner.open()
