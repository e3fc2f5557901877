/*
 * Locates the device once through a client shared by all calls, logs the city and returns the
 * position, which may be missing.
 */
import { debugPrint } from '@/data/log'
import { locateOnce } from '@/media/location/locate'
import type { PermissionEffort } from '@/media/location/locationPermission'
import { locationService } from '@/platform/location'

const client = locationService.createClient()

export async function locateCity(effort: PermissionEffort) {
  const position = await locateOnce(client, { effort })
  debugPrint(`城市：${position?.city}, code：${position?.cityCode}`)
  return position
}
