import { markRaw } from 'vue'
import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import type { GeoPoint } from '@/platform/coordinates'
import { mapService, type MapView } from '@/platform/map'
import { mapOptions } from './mapOptions'

/** Coordinates are in BD-09, except those in the page's input and result, which are in GCJ-02. */
export abstract class MapPageController extends BaseController {
  protected centre: GeoPoint | null = null
  private map: MapView | null = null
  hasFailed = false

  protected abstract onMapCreated(map: MapView): unknown

  async createMap(element: HTMLElement) {
    this.hasFailed = false
    try {
      const map = markRaw(await mapService.createMapView(element, mapOptions(this.centre)))
      if (!this.page.isOpen) return map.remove()
      this.map = map
      if (this.centre) this.moveTo(this.centre)
      await this.onMapCreated(map)
    } catch (error) {
      reportError(error)
      this.hasFailed = !this.map
    }
  }

  protected moveTo(centre: GeoPoint) {
    this.centre = centre
    void this.map?.setOptions(mapOptions(centre))
  }

  override onClose() {
    void this.page.gone.then(() => this.map?.remove())
  }
}
