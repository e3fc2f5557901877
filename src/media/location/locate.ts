import { isPoint, type MaybePoint } from '@/platform/coordinates'
import {
  locationService,
  type LocationClient,
  type LocationFix,
  type LocationOptions,
} from '@/platform/location'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

const searchTimeout = 20_000

const searches = new WeakMap<LocationClient, AbortController>()

interface LocateOptions {
  effort?: PermissionEffort
  coordinateSystem?: LocationOptions['coordinateSystem']
}

/** Each caller needs its own client. Null without the permission, and if no position is found in time. */
export async function locateOnce(
  client: LocationClient,
  { effort, coordinateSystem = 'GCJ-02' }: LocateOptions = {},
): Promise<LocationFix | null> {
  searches.get(client)?.abort()
  const search = new AbortController()
  searches.set(client, search)
  const { signal } = search
  if (!(await ensureLocationPermission(effort)) || signal.aborted) return null

  const timeout = setTimeout(() => stopLocationUpdates(client), searchTimeout)
  signal.addEventListener('abort', () => clearTimeout(timeout))
  const firstFix = new Promise<LocationFix | null>((resolve) => {
    client.onFix((fix) => {
      if (signal.aborted) return
      resolve(fix)
      void stopLocationUpdates(client)
    })
    signal.addEventListener('abort', () => resolve(null))
  })
  await orElse(client.setOptions({ coordinateSystem }), false)
  if (signal.aborted) return null
  client.start().catch((error) => {
    console.error(error)
    void stopLocationUpdates(client)
  })
  return firstFix
}

export function stopLocationUpdates(client: LocationClient): Promise<boolean> {
  searches.get(client)?.abort()
  return orElse(client.stop(), false)
}

/** In metres. */
export async function distanceBetween(from: MaybePoint, to: MaybePoint): Promise<number | null> {
  return isPoint(from) && isPoint(to) ? orElse(locationService.distance(from, to), null) : null
}

const orElse = <T, F>(result: Promise<T>, fallback: F): Promise<T | F> =>
  result.catch((error) => {
    console.error(error)
    return fallback
  })
