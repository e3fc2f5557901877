import type { GeoPoint } from '@/platform/coordinates'
import type { MapOptions } from '@/platform/map'

/** `center` is in BD-09. */
export const mapOptions = (center: GeoPoint | null): MapOptions => ({
  center,
  mapType: 'standard',
  language: 'zh',
  zoomLevel: 18,
  minZoomLevel: 4,
  maxZoomLevel: 21,
  compass: true,
  zoomControls: true,
  buildings: true,
  places: true,
  traffic: false,
  scaleBar: false,
  logo: 'leftBottom',
  scrollGestures: true,
  zoomGestures: true,
  tiltGestures: true,
  rotateGestures: true,
})
