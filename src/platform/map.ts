import type { GeoPoint } from './coordinates'
import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

export interface MapOptions {
  mapType: 'standard'
  language: 'zh'
  center: GeoPoint | null
  /** From 4, the whole country, to 21, a house. */
  zoomLevel: number
  minZoomLevel: number
  maxZoomLevel: number
  /** What is shown on and over the map. */
  compass: boolean
  zoomControls: boolean
  buildings: boolean
  places: boolean
  traffic: boolean
  scaleBar: boolean
  logo: 'leftBottom'
  /** What fingers can do with it. */
  scrollGestures: boolean
  zoomGestures: boolean
  tiltGestures: boolean
  rotateGestures: boolean
}

type CentreHandler = (centre: GeoPoint) => void

export interface MapView {
  /** Whether the map takes them. */
  setOptions(options: MapOptions): Promise<boolean>
  /** The middle of the image comes to lie on the point. */
  addMarker(point: GeoPoint, image: string): Promise<void>
  /** Hears the centre at each drawn frame. */
  onFrame(handler: CentreHandler): () => void
  /** Hears the centre when a movement has ended. */
  onRegionChanged(handler: CentreHandler): () => void
  remove(): void
}

/** A place as the map service knows it; anything but the key may be missing. */
export interface Place {
  name?: string
  address?: string
  location?: GeoPoint
}

export interface Surroundings {
  description?: string
  address?: string
  location?: GeoPoint
  places?: Place[]
}

export interface PlaceSuggestion {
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
  agreePrivacy(): Promise<void>
  /** The service keeps the answer for itself. */
  queryAndroidVersion(): Promise<void>
  setCoordinateType(code: number): Promise<void>
  /** Fills the element with a map. */
  createMapView(element: HTMLElement, options: MapOptions): Promise<MapView>
  reverseGeocode(point: GeoPoint): Promise<Surroundings>
  searchSuggestions(keyword: string, city: string | null): Promise<PlaceSuggestion[]>
  /** The map apps on the phone. */
  installedApps(): Promise<MapApp[]>
  /** The way to a point by car. This point alone is in GCJ-02. */
  showDirections(app: MapApp, point: GeoPoint, title: string): Promise<void>
}

/** The map, its searches and the phone's map apps (Baidu Maps). Points are in BD-09. */
export const mapService: MapService = onPhone ? phoneMap() : browserMap()

function browserMap(): MapService {
  const { state, answer } = standIn('map', {
    /** What the searches find, in place of what the drawn city holds. */
    places: null as (Place & { location: GeoPoint })[] | null,
    apps: [
      { kind: 'amap', name: 'Amap' },
      { kind: 'baidu', name: 'Baidu Map' },
      { kind: 'tencent', name: 'Tencent Map' },
    ] as MapApp[],
    /** Where a map shows itself before it is told of a place. */
    start: { latitude: 22.5491, longitude: 114.0644 },
  })
  const city = () => import('./drawnMap/places')
  let lastPoint = state.start

  return {
    agreePrivacy: () => answer('agreePrivacy', undefined),
    queryAndroidVersion: () => answer('queryAndroidVersion', undefined),
    setCoordinateType: () => answer('setCoordinateType', undefined),
    async createMapView(element, options) {
      const { drawMap } = await import('./drawnMap/drawMap')
      return drawMap(element, options, state.start)
    },
    reverseGeocode: (point) =>
      answer('reverseGeocode', async () => {
        lastPoint = point
        const { placesAround } = await city()
        const places = state.places ?? placesAround(point, 2).slice(0, 10)
        const [nearest] = places
        return {
          description: nearest && `${nearest.name}附近`,
          address: nearest?.address,
          location: point,
          places,
        }
      }),
    searchSuggestions: (keyword) =>
      answer('searchSuggestions', async () => {
        const { placesAround } = await city()
        return (state.places ?? placesAround(lastPoint, 20))
          .filter(({ name }) => name?.includes(keyword))
          .slice(0, 10)
          .map(({ name = '', address = '', location }) => ({ key: name, city: '', address, location }))
      }),
    installedApps: () => answer('installedApps', () => state.apps),
    showDirections: (app, point, title) =>
      answer('showDirections', () => console.info(`${app.name} leads to ${title}`, point)),
  }
}

interface MapEvent {
  id: number
  centre: GeoPoint
}

interface NativeMap extends Omit<MapService, 'createMapView'> {
  create(id: number, frame: object, options: MapOptions): Promise<void>
  setFrame(id: number, frame: object): Promise<void>
  setOptions(id: number, options: MapOptions): Promise<boolean>
  /** The image is a PNG in base64. */
  addMarker(id: number, point: GeoPoint, image: string): Promise<void>
  remove(id: number): Promise<void>
  onFrame(handler: (event: MapEvent) => void): () => void
  onRegionChanged(handler: (event: MapEvent) => void): () => void
}

function phoneMap(): MapService {
  const native = phoneService<NativeMap>('Map')
  let lastMap = 0

  async function createMapView(element: HTMLElement, options: MapOptions): Promise<MapView> {
    const id = ++lastMap
    const hear = (handler: CentreHandler) => (event: MapEvent) => event.id === id && handler(event.centre)
    const cover = uncover(element)
    const sizes = new ResizeObserver(() => void native.setFrame(id, frameOf(element)))
    await native.create(id, frameOf(element), options)
    sizes.observe(element)
    return {
      setOptions: (options) => native.setOptions(id, options),
      addMarker: async (point, image) => native.addMarker(id, point, await asPng(image)),
      onFrame: (handler) => native.onFrame(hear(handler)),
      onRegionChanged: (handler) => native.onRegionChanged(hear(handler)),
      remove() {
        sizes.disconnect()
        cover()
        void native.remove(id)
      },
    }
  }
  return Object.assign(Object.create(native), { createMapView })
}

/** The phone's map lies behind the web view, so whatever is painted between them has to let it through. */
function uncover(element: HTMLElement) {
  const painted: [HTMLElement, string][] = []
  for (let layer: HTMLElement | null = element; layer; layer = layer.parentElement) {
    painted.push([layer, layer.style.background])
    layer.style.background = 'transparent'
  }
  return () => painted.forEach(([layer, background]) => (layer.style.background = background))
}

/** Where the element will stand once its page has moved in. */
function frameOf(element: HTMLElement) {
  const frame = { x: 0, y: 0, width: element.offsetWidth, height: element.offsetHeight }
  for (let box: Element | null = element; box instanceof HTMLElement; box = box.offsetParent) {
    frame.x += box.offsetLeft
    frame.y += box.offsetTop
  }
  return frame
}

async function asPng(address: string) {
  const image = new Image()
  image.src = address
  await image.decode()
  const canvas = document.createElement('canvas')
  canvas.width = image.width * devicePixelRatio
  canvas.height = image.height * devicePixelRatio
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL().split(',')[1]
}
