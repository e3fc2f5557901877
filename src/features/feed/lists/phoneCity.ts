import { reactive } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { readLastCity } from '@/data/storedKeys'
import { isNonBlankText } from '@/data/values'
import type { PermissionEffort } from '@/media/location/locationPermission'

/** Stands for the city while none is known. */
export const nearby = '附近'

interface City {
  city: string
  cityCode: string | 0
}

/** The city of the last run. */
function storedCity(): City | null {
  const stored = readLastCity() as City | null
  return isNonBlankText(stored?.city) ? stored : null
}

/** In which city the phone is. The requests for posts carry its code. */
export class PhoneCity {
  /** Where a search of this run has found the phone. */
  private found: City | null = null
  /** The last search, whether it still runs or not. */
  located = Promise.resolve()

  get name() {
    return (this.found ?? storedCity())?.city || nearby
  }

  /** Finds out where the phone is. It may ask for the permission, but opens no settings. */
  locate(effort: PermissionEffort = 'ask'): Promise<void> {
    const search = this.search(effort).then((city) => {
      if (search !== this.located) return
      void KeyValueStore.setJson('lastCityStorageKey', city)
      this.found = city
    })
    this.located = search
    return search
  }

  /** The first screen does without what locates. */
  private async search(effort: PermissionEffort): Promise<City> {
    const { locateCity } = await import('./locateCity')
    const { city, cityCode } = (await locateCity(effort)) ?? {}
    return isNonBlankText(cityCode) ? { city: city ?? '', cityCode } : { city: nearby, cityCode: 0 }
  }
}

export const phoneCity = reactive(new PhoneCity())
