/** Browsers return WGS-84. The app, its server and map apps use GCJ-02, and Baidu's map uses BD-09. */
export interface GeoPoint {
  latitude: number
  longitude: number
}

export type MaybePoint = { [key in keyof GeoPoint]?: number | null } | null | undefined

export const isPoint = (place: MaybePoint): place is GeoPoint =>
  place?.latitude != null && place.longitude != null

const { PI, sin, cos, sqrt, abs, hypot, atan2 } = Math

/** Semi-major axis and squared eccentricity of the ellipsoid that GCJ-02 uses. */
const axis = 6378245
const eccentricity = 0.006693421622965943

export function wgsToGcj(point: GeoPoint): GeoPoint {
  const { latitude, longitude } = point
  if (latitude < 0.8293 || latitude > 55.8271 || longitude < 72.004 || longitude > 137.8347) return point
  const x = longitude - 105
  const y = latitude - 35
  const common = 20 * sin(6 * PI * x) + 20 * sin(2 * PI * x)
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    (2 / 3) *
      (common +
        20 * sin(PI * y) +
        40 * sin((PI * y) / 3) +
        160 * sin((PI * y) / 12) +
        320 * sin((PI * y) / 30))
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    (2 / 3) *
      (common +
        20 * sin(PI * x) +
        40 * sin((PI * x) / 3) +
        150 * sin((PI * x) / 12) +
        300 * sin((PI * x) / 30))
  const radians = (latitude * PI) / 180
  const curve = 1 - eccentricity * sin(radians) ** 2
  return {
    latitude: latitude + (north * 180 * curve ** 1.5) / (axis * (1 - eccentricity) * PI),
    longitude: longitude + (east * 180 * sqrt(curve)) / (axis * cos(radians) * PI),
  }
}

const wave = (PI * 3000) / 180

export function gcjToBd09({ latitude, longitude }: GeoPoint): GeoPoint {
  const distance = hypot(longitude, latitude) + 0.00002 * sin(latitude * wave)
  const angle = atan2(latitude, longitude) + 0.000003 * cos(longitude * wave)
  return { latitude: distance * sin(angle) + 0.006, longitude: distance * cos(angle) + 0.0065 }
}

export function bd09ToGcj(point: GeoPoint): GeoPoint {
  const latitude = point.latitude - 0.006
  const longitude = point.longitude - 0.0065
  const distance = hypot(longitude, latitude) - 0.00002 * sin(latitude * wave)
  const angle = atan2(latitude, longitude) - 0.000003 * cos(longitude * wave)
  return { latitude: distance * sin(angle), longitude: distance * cos(angle) }
}
