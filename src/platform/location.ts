import { gcjToBd09, isPoint, wgsToGcj, type GeoPoint } from './coordinates'
import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

/** Where the phone is. Any part of it may be missing. */
export interface LocationFix extends Partial<GeoPoint> {
  city?: string
  cityCode?: string
  address?: string
  poiRegion?: { name?: string }
}

export interface LocationOptions {
  coordinateSystem: 'GCJ-02' | 'BD-09'
  android: Record<string, string | number | boolean>
  ios: Record<string, string | number | boolean>
}

/** One search for the position; whoever locates has a client of their own. */
export interface LocationClient {
  /** Whether the service takes them. */
  setOptions(options: LocationOptions): Promise<boolean>
  /** A new handler takes the old one's place. */
  onFix(handler: (fix: LocationFix) => void): void
  start(): Promise<void>
  /** Whether the service takes the order. */
  stop(): Promise<boolean>
}

interface LocationService {
  agreePrivacy(): Promise<void>
  /** Hears whether the app's key is valid. */
  onKeyCheck(handler: (result: unknown) => void): () => void
  createClient(): LocationClient
  /** In metres. */
  distance(from: GeoPoint, to: GeoPoint): Promise<number>
}

/** Positioning (Baidu Maps). */
export const locationService: LocationService = onPhone ? phoneLocation() : browserLocation()

function browserLocation(): LocationService {
  const { state, answer, on } = standIn('location', {
    /** In GCJ-02; the position counts where the browser gives none. Without a place no fix ever comes. */
    place: {
      latitude: 22.5431,
      longitude: 114.0579,
      city: '深圳市',
      cityCode: '340',
      address: '广东省深圳市福田区澄川路 846 号',
      poiRegion: { name: '澄川里' },
    } as LocationFix | null,
  })

  async function locate({ coordinateSystem }: LocationOptions): Promise<LocationFix | null> {
    const { place } = state
    if (!place) return null
    const point = (await browserPosition()) ?? place
    return { ...place, ...(coordinateSystem === 'BD-09' && isPoint(point) ? gcjToBd09(point) : point) }
  }

  return {
    agreePrivacy: () => answer('agreePrivacy', undefined),
    onKeyCheck: (handler) => on('keyCheck', handler),
    createClient() {
      let options: LocationOptions
      let tell: (fix: LocationFix) => void = () => {}
      let run = 0
      return {
        async setOptions(given) {
          options = given
          return true
        },
        onFix: (handler) => void (tell = handler),
        async start() {
          const current = ++run
          const fix = await locate(options)
          if (fix && current === run) tell(fix)
        },
        async stop() {
          run++
          return true
        },
      }
    },
    distance: async (from, to) => metresBetween(from, to),
  }
}

const browserPosition = () =>
  new Promise<GeoPoint | null>((resolve) => {
    const { geolocation } = globalThis.navigator ?? {}
    if (!geolocation) return resolve(null)
    const found = ({ coords }: GeolocationPosition) => resolve(wgsToGcj(coords))
    geolocation.getCurrentPosition(found, () => resolve(null), { timeout: 10_000 })
  })

const earthRadius = 6371000

function metresBetween(from: GeoPoint, to: GeoPoint) {
  const radians = (degrees: number) => (degrees * Math.PI) / 180
  const north = Math.sin(radians(to.latitude - from.latitude) / 2) ** 2
  const east = Math.sin(radians(to.longitude - from.longitude) / 2) ** 2
  const across = Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * east
  return 2 * earthRadius * Math.asin(Math.sqrt(north + across))
}

interface NativeLocation extends Pick<LocationService, 'agreePrivacy' | 'onKeyCheck' | 'distance'> {
  setOptions(client: number, options: LocationOptions): Promise<boolean>
  start(client: number): Promise<void>
  stop(client: number): Promise<boolean>
  onFix(handler: (event: { client: number; fix: LocationFix }) => void): () => void
}

function phoneLocation(): LocationService {
  const native = phoneService<NativeLocation>('Location')
  let lastClient = 0
  return {
    agreePrivacy: () => native.agreePrivacy(),
    onKeyCheck: (handler) => native.onKeyCheck(handler),
    distance: (from, to) => native.distance(from, to),
    createClient() {
      const id = ++lastClient
      let stopListening = () => {}
      return {
        setOptions: (options) => native.setOptions(id, options),
        onFix(handler) {
          stopListening()
          stopListening = native.onFix(({ client, fix }) => client === id && handler(fix))
        },
        start: () => native.start(id),
        stop() {
          stopListening()
          return native.stop(id)
        },
      }
    },
  }
}
