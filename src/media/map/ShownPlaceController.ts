import markerImage from '@assets/images/icon_marker.svg'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { showLoading } from '@/framework/overlays/loading'
import { showToast } from '@/framework/overlays/toasts'
import { parseNumber } from '@/data/parsing'
import { bd09ToGcj, gcjToBd09 } from '@/platform/coordinates'
import { mapService, type MapView } from '@/platform/map'
import { mapAppDisplayName } from './mapAppDisplayName'
import { MapPageController } from './MapPageController'

export class ShownPlaceController extends MapPageController {
  name = ''
  address = ''
  protected override centre = { latitude: 0, longitude: 0 }

  override onInit() {
    const read = (key: string) => parseNumber(this.page.text(key)) ?? 0
    this.centre = gcjToBd09({ latitude: read('lat'), longitude: read('lon') })
  }

  protected override async load() {
    const { description, address } = await mapService.reverseGeocode(this.centre)
    this.name = description ?? ''
    this.address = address ?? ''
  }

  protected override onMapCreated(map: MapView) {
    return map.addMarker(this.centre, markerImage)
  }

  async navigate() {
    try {
      const apps = await mapService.installedApps().finally(showLoading())
      if (!apps.length) return showToast('手机上没有地图应用')
      const choice = await showOptionSheet(apps.map((app) => ({ label: mapAppDisplayName(app), app })))
      if (choice) await mapService.showDirections(choice.app, bd09ToGcj(this.centre), this.name)
    } catch (error) {
      showToast((error as Error).message)
    }
  }
}
