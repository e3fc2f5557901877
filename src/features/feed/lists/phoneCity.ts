import { reactive } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { readLastCity } from '@/data/storedKeys'
import { isNotBlank } from '@/data/texts'
import type { PermissionEffort } from '@/media/location/locationPermission'

export const nearby = '附近'

interface City {
  city: string
  cityCode: string | 0
}

function storedCity(): City | null {
  const stored = readLastCity() as City | null
  return isNotBlank(stored?.city) ? stored : null
}

/** Every request sends the stored city code. */
export class PhoneCity {
  private found: City | null = null
  /** Settles with the latest search. */
  located = Promise.resolve()

  get name() {
    return (this.found ?? storedCity())?.city || nearby
  }

  /** May ask for the permission, but never opens the settings. */
  locate(effort: PermissionEffort = 'ask'): Promise<void> {
    const search = this.search(effort).then((city) => {
      if (search !== this.located) return
      void KeyValueStore.setJson('lastCityStorageKey', city)
      this.found = city
    })
    this.located = search
    return search
  }

  /** Imported on demand to keep the location code out of the first bundle. */
  private async search(effort: PermissionEffort): Promise<City> {
    const { locateCity } = await import('./locateCity')
    const { city, cityCode } = (await locateCity(effort)) ?? {}
    return isNotBlank(cityCode) ? { city: city ?? '', cityCode } : { city: nearby, cityCode: 0 }
  }
}

export const phoneCity = reactive(new PhoneCity())
