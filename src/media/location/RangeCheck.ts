import { markRaw } from 'vue'
import type { MaybePoint } from '@/platform/coordinates'
import { locationService, type LocationFix } from '@/platform/location'
import { permissions } from '@/platform/permissions'
import { shell } from '@/platform/shell'
import { showToast } from '@/framework/overlays/toasts'
import { distanceBetween, locateOnce, stopLocationUpdates } from './locate'
import { ensureLocationPermission, type PermissionEffort } from './locationPermission'

/**
 * Tells a page's controller how far the user is from a place where something can only be done on the spot. The
 * controller starts it once the place is known, and stops it as it closes.
 */
export class RangeCheck {
  position: LocationFix | null = null
  /** In metres; null as long as the user hasn't been located. */
  distance: number | null = null
  isLocating = false
  private place: MaybePoint
  private readonly client = markRaw(locationService.createClient())
  private stopListening?: () => void

  async start(place: MaybePoint) {
    this.place = place
    this.stopListening ??= shell.onLifecycle((state) => state === 'resumed' && this.resume())
    if (this.isLocating) return
    // The next user of the phone may be expected elsewhere.
    this.distance = this.position && (await distanceBetween(this.position, place))
    if (this.distance === null) await this.locate('ask')
  }

  stop() {
    this.stopListening?.()
    this.stopListening = undefined
    void stopLocationUpdates(this.client)
  }

  /** Null as long as nobody knows. */
  isWithin(radius: number | null) {
    return this.distance === null ? null : this.distance <= (radius ?? 0)
  }

  /** The user may have been in the settings, to give the permission. */
  private async resume() {
    const isLost = !this.isLocating && this.distance === null
    if (isLost && (await ensureLocationPermission('check'))) await this.locate('check')
  }

  /** Upon a tap of a user who was not found, or who has come closer since. */
  async locate(effort: PermissionEffort = 'openSettings') {
    if (this.isLocating) return
    this.isLocating = true
    this.distance = null
    try {
      if (effort === 'openSettings' && this.position) await this.askForPrecision()
      this.position = await locateOnce(this.client, { effort })
      this.distance = await distanceBetween(this.position, this.place)
    } finally {
      this.isLocating = false
    }
    if (this.distance === null && this.stopListening) showToast('无法获取当前位置，请检查定位设置')
  }

  /** Whoever has only given their rough position seems to be elsewhere. */
  private async askForPrecision() {
    if ((await permissions.request('preciseLocation')) !== 'granted') showToast('请在设置中允许使用精确位置')
  }
}
