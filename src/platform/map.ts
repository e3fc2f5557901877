/*
 * Offers maps, addresses of points, searches and directions behind one interface. With a key,
 * Baidu answers; without one, the drawn city or the places in `state` do. `reverseGeocode`
 * remembers its point, and later searches centre on it. Directions go to an installed map app on a
 * phone, and to the console in a browser.
 */
import type { GeoPoint } from './coordinates'
import { installedMapApps, openMapApp } from './mapApps'
import { onPhone } from './phone'
import { standIn } from './standIn'

export interface MapOptions {
  mapType: 'standard'
  language: 'zh'
  center: GeoPoint | null
  /** From 4 (the whole country) to 21 (a house). */
  zoomLevel: number
  minZoomLevel: number
  maxZoomLevel: number
  compass: boolean
  zoomControls: boolean
  buildings: boolean
  places: boolean
  traffic: boolean
  scaleBar: boolean
  logo: 'leftBottom'
  scrollGestures: boolean
  zoomGestures: boolean
  tiltGestures: boolean
  rotateGestures: boolean
}

type CentreHandler = (centre: GeoPoint) => void

export interface MapView {
  setOptions(options: MapOptions): Promise<boolean>
  /** Centres the image on the point. */
  addMarker(point: GeoPoint, image: string): Promise<void>
  onFrame(handler: CentreHandler): () => void
  onRegionChanged(handler: CentreHandler): () => void
  remove(): void
}

export interface Place {
  name?: string
  address?: string
  location?: GeoPoint
}

/**
 * What is known about a point. Every field is optional, because the sources differ: the drawn
 * city, for example, gives no `city` or `cityCode`.
 */
export interface Surroundings {
  city?: string
  cityCode?: string
  description?: string
  address?: string
  location?: GeoPoint
  places?: Place[]
}

interface PlaceSuggestion {
  key: string
  city: string
  address: string
  location?: GeoPoint
}

export interface MapApp {
  kind: 'apple' | 'google' | 'amap' | 'baidu' | 'tencent' | 'other'
  name: string
}

interface MapService {
  createMapView(element: HTMLElement, options: MapOptions): Promise<MapView>
  reverseGeocode(point: GeoPoint): Promise<Surroundings>
  searchSuggestions(keyword: string, city: string | null): Promise<PlaceSuggestion[]>
  installedApps(): Promise<MapApp[]>
  /** `point` is in GCJ-02, unlike all others. */
  showDirections(app: MapApp, point: GeoPoint, title: string): Promise<void>
}

const { state, respond } = standIn('map', {
  /** Without a key, an invented city is drawn. */
  key: import.meta.env.VITE_BAIDU_MAP_KEY ?? '',
  /** Replaces the drawn city's places in the results of searches. */
  places: null as (Place & { location: GeoPoint })[] | null,
  apps: [
    { kind: 'amap', name: 'Amap' },
    { kind: 'baidu', name: 'Baidu Map' },
    { kind: 'tencent', name: 'Tencent Map' },
  ] as MapApp[],
  start: { latitude: 22.5491, longitude: 114.0644 },
})

/**
 * Imported on demand, so that only the map in use gets loaded.
 */
const baidu = () => import('./baiduMap')
const drawnCity = () => import('./drawnMap/places')
/**
 * The point of the latest `reverseGeocode`, and null before the first.
 */
let lastPoint: GeoPoint | null = null

/** Points are in BD-09. */
export const mapService: MapService = {
  async createMapView(element, options) {
    if (state.key) return (await baidu()).showBaiduMap(element, state.key, options)
    const { drawMap } = await import('./drawnMap/drawMap')
    return drawMap(element, options, state.start)
  },
  reverseGeocode: (point) =>
    respond('reverseGeocode', async () => {
      // Set before the lookup, so that a search made in the meantime already uses the new point,
      // even if the lookup fails.
      lastPoint = point
      if (state.key) return (await baidu()).baiduSurroundings(state.key, point)
      // `placesAround` sorts by distance, so the first place is the nearest. Places from `state`
      // keep their given order, and their first one counts as the nearest. An empty list leaves
      // description and address undefined.
      const places = state.places ?? (await drawnCity()).placesAround(point, 2).slice(0, 10)
      const [nearest] = places
      return {
        description: nearest && `${nearest.name}附近`,
        address: nearest?.address,
        location: point,
        places,
      }
    }),
  searchSuggestions: (keyword, city) =>
    respond('searchSuggestions', async () => {
      // Baidu searches around the last point, else in the city, else in the whole country. The
      // drawn city ignores `city` and starts from `state.start` if there is no last point. It
      // filters before it cuts the list, so that ten matches can come from anywhere within reach.
      const found = state.key
        ? await (await baidu()).searchBaidu(state.key, keyword, lastPoint ?? city ?? '全国')
        : (state.places ?? (await drawnCity()).placesAround(lastPoint ?? state.start, 20))
            .filter(({ name }) => name?.includes(keyword))
            .slice(0, 10)
      return found.map(({ name = '', address = '', location }) => ({
        key: name,
        city: '',
        address,
        location,
      }))
    }),
  installedApps: () => respond('installedApps', () => (onPhone ? installedMapApps() : state.apps)),
  showDirections: (app, point, title) =>
    respond('showDirections', () =>
      onPhone ? openMapApp(app, point, title) : console.info(`${app.name} leads to ${title}`, point),
    ),
}

/**
 * Expects BD-09, like `reverseGeocode`, but leaves `lastPoint` alone, so locating the user doesn't
 * move the centre of searches. Null without a key.
 */
export async function cityAt(point: GeoPoint) {
  if (!state.key) return null
  const { city, cityCode, address, description } = await (await baidu()).baiduSurroundings(state.key, point)
  return { city, cityCode, address, poiRegion: { name: description } }
}
