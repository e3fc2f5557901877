/*
 * Locates the user and reports the position, with city and address where known, to a client's
 * handler. `start` asks the device for a position, converts it to GCJ-02, looks up its city and
 * answers in the coordinate system from the options. Without a position from the device, the
 * simulated place is used.
 */
import { gcjToBd09, isPoint, wgsToGcj, type GeoPoint } from './coordinates'
import { cityAt } from './map'
import { onPhone } from './phone'
import { standIn } from './standIn'

export interface LocationFix extends Partial<GeoPoint> {
  city?: string
  cityCode?: string
  address?: string
  poiRegion?: { name?: string }
}

export interface LocationOptions {
  coordinateSystem: 'GCJ-02' | 'BD-09'
}

export interface LocationClient {
  setOptions(options: LocationOptions): Promise<boolean>
  onFix(handler: (fix: LocationFix) => void): void
  start(): Promise<void>
  stop(): Promise<boolean>
}

const { state } = standIn('location', {
  /** City and address of every position. Null simulates a phone that can't be located. */
  place: (onPhone
    ? {}
    : {
        latitude: 22.5431,
        longitude: 114.0579,
        city: '深圳市',
        cityCode: '340',
        address: '广东省深圳市福田区澄川路 846 号',
        poiRegion: { name: '澄川里' },
      }) as LocationFix | null,
})

export const locationService = {
  createClient(): LocationClient {
    // `setOptions` must come before `start`, because `locate` reads the coordinate system from
    // them.
    let options: LocationOptions
    let notify: (fix: LocationFix) => void = () => {}
    // Counts starts and stops, so that a late fix is dropped. If `start` is called twice, the
    // first call finds 2 instead of its own 1 and stays silent.
    let run = 0
    return {
      async setOptions(given) {
        options = given
        return true
      },
      onFix: (handler) => void (notify = handler),
      async start() {
        const current = ++run
        const fix = await locate(options)
        if (fix && current === run) notify(fix)
      },
      async stop() {
        run++
        return true
      },
    }
  },
  /** In metres. */
  distance: async (from: GeoPoint, to: GeoPoint) => metresBetween(from, to),
}

async function locate({ coordinateSystem }: LocationOptions): Promise<LocationFix | null> {
  const { place } = state
  if (!place) return null
  const point = (await ownPosition()) ?? place
  // A phone without a position reports nothing. In a browser, a simulated place without a valid
  // point still passes on its other fields.
  if (!isPoint(point)) return onPhone ? null : place
  const onMap = gcjToBd09(point)
  // Later parts win: the city that was looked up replaces the simulated one, and a lookup that
  // gave null changes nothing. The lookup needs BD-09, whatever the options say.
  return { ...place, ...(await cityInTime(onMap)), ...(coordinateSystem === 'BD-09' ? onMap : point) }
}

/** Falls back to an approximate position, because satellites often can't be received indoors. */
const ownPosition = async () =>
  (await askForPosition({ enableHighAccuracy: true, timeout: 8000 })) ??
  askForPosition({ timeout: 6000, maximumAge: 60_000 })

/**
 * Resolves with null instead of rejecting, so that `??` can go on to the next attempt.
 */
const askForPosition = (options: PositionOptions) =>
  new Promise<GeoPoint | null>((resolve) => {
    const { geolocation } = globalThis.navigator ?? {}
    if (!geolocation) return resolve(null)
    const found = ({ coords }: GeolocationPosition) => resolve(wgsToGcj(coords))
    geolocation.getCurrentPosition(found, () => resolve(null), options)
  })

/** Gives up after four seconds, because many callers only need the position. */
const cityInTime = (point: GeoPoint) =>
  Promise.race([
    cityAt(point).catch(() => null),
    new Promise<null>((resolve) => setTimeout(resolve, 4000, null)),
  ])

const earthRadius = 6371000

/**
 * The haversine formula. One degree of latitude gives about 111,195 metres, and one degree of
 * longitude at 60° north only about half of that.
 */
function metresBetween(from: GeoPoint, to: GeoPoint) {
  const radians = (degrees: number) => (degrees * Math.PI) / 180
  const north = Math.sin(radians(to.latitude - from.latitude) / 2) ** 2
  const east = Math.sin(radians(to.longitude - from.longitude) / 2) ** 2
  const across = Math.cos(radians(from.latitude)) * Math.cos(radians(to.latitude)) * east
  return 2 * earthRadius * Math.asin(Math.sqrt(north + across))
}
