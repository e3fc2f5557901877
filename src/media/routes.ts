import { routes } from '@/framework/navigation/routes'

const [map, scanner] = routes(
  { path: '/map', page: () => import('./map/MapPage.vue') },
  { path: '/scanCode', page: () => import('./scanning/ScanCodePage.vue') },
)
export const mediaRoutes = [map, scanner]

/** Shows a place, in BD-09, and the way there. */
export const openPlaceOnMap = (lat: unknown, lon: unknown) => map.open({ type: 'normal', lat, lon })

export const openPlacePicker = () => map.open({ type: 'poi' })
export const openScanner = () => scanner.open()
