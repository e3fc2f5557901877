import { markRaw, reactive } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'
import { readLastCity } from '@/data/storedKeys'
import { isNonBlankText } from '@/data/values'
import { locateOnce } from '@/media/location/locate'
import type { PermissionEffort } from '@/media/location/locationPermission'
import { locationService } from '@/platform/location'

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
  private readonly client = markRaw(locationService.createClient())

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

  private async search(effort: PermissionEffort): Promise<City> {
    const position = await locateOnce(this.client, { effort })
    debugPrint(`城市：${position?.city}, code：${position?.cityCode}`)
    const { city, cityCode } = position ?? {}
    return isNonBlankText(cityCode) ? { city: city ?? '', cityCode } : { city: nearby, cityCode: 0 }
  }
}

export const phoneCity = reactive(new PhoneCity())
