import { markRaw } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { newest } from '@/framework/timing/newest'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { readLastCity } from '@/data/storedKeys'
import { bd09ToGcj, isPoint, type GeoPoint } from '@/platform/coordinates'
import { locationService } from '@/platform/location'
import { mapService, type MapView, type Place } from '@/platform/map'
import { locateOnce, stopLocationUpdates } from '../location/locate'
import { ensureLocationPermission } from '../location/locationPermission'
import { MapPageController } from './MapPageController'
import type { PlaceResult } from './pickPlace'

export class PlacePickerController extends MapPageController {
  places: Place[] = []
  placesFailed = false
  /** Null without a keyword. */
  suggestions: Place[] | null = null

  private firstCentre: GeoPoint | null = null
  private shownCentre: GeoPoint | null = null

  private readonly locationClient = markRaw(locationService.createClient())
  private readonly movement = new Debouncer(50)
  private readonly lookUp = newest((centre: GeoPoint) => mapService.reverseGeocode(centre))
  private readonly findSuggestions = newest(async (keyword: string) => {
    if (!keyword) return null
    const { cityCode } = readLastCity() ?? {}
    return mapService.searchSuggestions(keyword, cityCode ? String(cityCode) : null)
  })

  override onReady() {
    this.locate().catch(reportError)
  }

  private async locate() {
    if (!(await ensureLocationPermission())) return showToast('请前往设置打开定位权限')
    const fix = await locateOnce(this.locationClient, { effort: 'check', coordinateSystem: 'BD-09' })
    if (isPoint(fix) && !this.hasMoved) this.moveTo(fix)
  }

  /** Once the user has moved the map, it no longer jumps to their position. */
  private get hasMoved() {
    const { firstCentre, shownCentre } = this
    return (
      firstCentre?.latitude !== shownCentre?.latitude || firstCentre?.longitude !== shownCentre?.longitude
    )
  }

  protected override onMapCreated(map: MapView) {
    map.onFrame((centre) => {
      this.firstCentre ??= centre
      this.shownCentre = centre
      this.movement.run(() => this.showPlaces())
    })
    map.onRegionChanged((centre) => {
      this.shownCentre = centre
      void this.showPlaces()
    })
  }

  /** The first row is the point under the marker itself. */
  async showPlaces() {
    try {
      const found = await this.lookUp(this.shownCentre!)
      if (!found) return
      const { description: name, address, location, places = [] } = found
      this.places = [{ name, address, location }, ...places]
      this.placesFailed = false
    } catch (error) {
      reportError(error)
      this.places = []
      this.placesFailed = true
    }
  }

  async search(keyword: string) {
    try {
      const found = await this.findSuggestions(keyword)
      if (found === undefined) return
      this.suggestions = found && found.map(({ key: name, ...place }) => ({ name, ...place }))
    } catch (error) {
      reportError(error)
      showToast('搜索失败，请重试')
    }
  }

  choose({ name, address, location }: Place) {
    if (!location) return showToast('该地点没有坐标，请选择其他地点')
    this.page.close({ name, address, location: bd09ToGcj(location) } satisfies PlaceResult)
  }

  override onClose() {
    super.onClose()
    void stopLocationUpdates(this.locationClient)
    this.movement.cancel()
  }
}
