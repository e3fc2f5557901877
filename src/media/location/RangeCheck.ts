import { markRaw } from 'vue'
import type { MaybePoint } from '@/platform/coordinates'
import { locationService, type LocationFix } from '@/platform/location'
import { permissions } from '@/platform/permissions'
import { shell } from '@/platform/shell'
import { showToast } from '@/framework/overlays/toasts'
import { distanceBetween, locateOnce, stopLocationUpdates } from './locate'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

/** For actions that are only allowed at a place. Call `stop` in `onClose`. */
export class RangeCheck {
  position: LocationFix | null = null
  /** In metres. Null until the user is located. */
  distance: number | null = null
  isLocating = false
  private place: MaybePoint
  private readonly client = markRaw(locationService.createClient())
  private stopListening?: () => void

  async start(place: MaybePoint) {
    this.place = place
    this.stopListening ??= shell.onLifecycle((state) => state === 'resumed' && this.resume())
    if (this.isLocating) return
    // A reload can bring another place.
    this.distance = this.position && (await distanceBetween(this.position, place))
    if (this.distance === null) await this.locate('ask')
  }

  stop() {
    this.stopListening?.()
    this.stopListening = undefined
    void stopLocationUpdates(this.client)
  }

  isWithin(radius: number | null) {
    return this.distance === null ? null : this.distance <= (radius ?? 0)
  }

  /** Tries again, because the user may have granted the permission in the settings. */
  private async resume() {
    const isLost = !this.isLocating && this.distance === null
    if (isLost && (await ensureLocationPermission('check'))) await this.locate('check')
  }

  /** The default effort can open the settings, so it is for taps only. */
  async locate(effort: PermissionEffort = 'openSettings') {
    if (this.isLocating) return
    this.isLocating = true
    this.distance = null
    try {
      if (effort === 'openSettings' && this.position) await this.requestPrecision()
      this.position = await locateOnce(this.client, { effort })
      this.distance = await distanceBetween(this.position, this.place)
    } finally {
      this.isLocating = false
    }
    if (this.distance === null && this.stopListening) showToast('无法获取当前位置，请检查定位设置')
  }

  /** An approximate position can be kilometres away. */
  private async requestPrecision() {
    if ((await permissions.request('preciseLocation')) !== 'granted') showToast('请在设置中允许使用精确位置')
  }
}
