import { routes } from '@/framework/navigation/routes'
import { showToast } from '@/framework/overlays/toasts'

export const mediaPages = routes({
  map: { path: '/map', page: () => import('./map/MapPage.vue') },
  scanner: { path: '/scanCode', page: () => import('./scanning/ScanCodePage.vue') },
})

/** The coordinates are in GCJ-02, and missing for some places. */
export function openPlaceOnMap(lat: unknown, lon: unknown) {
  if (Number(lat) && Number(lon)) void mediaPages.map.open({ type: 'normal', lat, lon })
  else showToast('该地点没有坐标')
}

export const openPlacePicker = () => mediaPages.map.open({ type: 'poi' })
export const openScanner = () => mediaPages.scanner.open()
