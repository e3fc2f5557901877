import { reportError } from '@/framework/reportError'
import { bd09ToGcj, gcjToBd09, type GeoPoint } from '@/platform/coordinates'
import { mapService } from '@/platform/map'

/** In degrees, about a metre. Converting a point and back changes it by less. */
const tolerance = 1e-5

/** Names that `pickPlace` returns for exactly this point, in GCJ-02. */
export async function placeNamesAt(point: GeoPoint): Promise<string[]> {
  const isHere = (location?: GeoPoint) => {
    if (!location) return false
    const { latitude, longitude } = bd09ToGcj(location)
    return (
      Math.abs(latitude - point.latitude) < tolerance && Math.abs(longitude - point.longitude) < tolerance
    )
  }
  try {
    const { description, places = [] } = await mapService.reverseGeocode(gcjToBd09(point))
    const here = places.filter(({ location }) => isHere(location)).map(({ name }) => name)
    return [description, ...here].filter((name) => !!name) as string[]
  } catch (error) {
    reportError(error)
    return []
  }
}
