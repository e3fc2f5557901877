import type { LocationOptions } from '@/platform/location'

/** One exact position with its address. */
export const locationOptions = (coordinateSystem: LocationOptions['coordinateSystem']): LocationOptions => ({
  coordinateSystem,
  android: {
    needAddress: true,
    needAltitude: true,
    needNearbyPlaces: true,
    needDescription: true,
    newVersionRegeocoding: true,
    openGps: true,
    /** Milliseconds; 0 is a single fix. */
    scanInterval: 0,
    mode: 'highAccuracy',
    purpose: 'sport',
  },
  ios: {
    newVersionRegeocoding: true,
    /** Both in seconds. */
    locationTimeout: 20,
    regeocodingTimeout: 20,
    activityType: 'automotiveNavigation',
    desiredAccuracy: 'best',
    pausesAutomatically: false,
    allowsBackgroundUpdates: false,
    /** Metres. */
    distanceFilter: 10,
  },
})
