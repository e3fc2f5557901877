import { isPoint, type MaybePoint } from '@/platform/coordinates'
import {
  locationService,
  type LocationClient,
  type LocationFix,
  type LocationOptions,
} from '@/platform/location'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

const longestSearch = 20_000

/** The last search of each client. */
const searches = new WeakMap<LocationClient, AbortController>()

interface LocateOptions {
  effort?: PermissionEffort
  coordinateSystem?: LocationOptions['coordinateSystem']
}

/**
 * One position, from a client of the caller's own. Null without the permission, when none comes in time, and
 * when the client is stopped or asked again meanwhile.
 */
export async function locateOnce(
  client: LocationClient,
  { effort, coordinateSystem = 'GCJ-02' }: LocateOptions = {},
): Promise<LocationFix | null> {
  searches.get(client)?.abort()
  const search = new AbortController()
  searches.set(client, search)
  const { signal } = search
  if (!(await ensureLocationPermission(effort)) || signal.aborted) return null

  const timeout = setTimeout(() => stopLocationUpdates(client), longestSearch)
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

/** Whether the service takes the order. */
export function stopLocationUpdates(client: LocationClient): Promise<boolean> {
  searches.get(client)?.abort()
  return orElse(client.stop(), false)
}

/** In metres; null when a part of either point is missing. */
export async function distanceBetween(from: MaybePoint, to: MaybePoint): Promise<number | null> {
  return isPoint(from) && isPoint(to) ? orElse(locationService.distance(from, to), null) : null
}

/** An error of the service counts as its refusal. */
const orElse = <T, F>(answer: Promise<T>, refusal: F): Promise<T | F> =>
  answer.catch((error) => {
    console.error(error)
    return refusal
  })
