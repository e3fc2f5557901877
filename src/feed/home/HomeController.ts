import { markRaw } from 'vue'
import { userSession, verifyRefreshToken } from '@/session/session'
import { fetchSimpleUserInfo } from '@/session/simpleUser'
import { SimpleUserInfo } from '@/session/userRecords'
import { autoLoginChat } from '@/chat/chatSession'
import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { locateOnce, stopLocationUpdates } from '@/media/location/locate'
import type { PermissionEffort } from '@/media/location/locationPermission'
import { KeyValueStore } from '@/data/keyValueStore'
import { debugPrint } from '@/data/log'
import { readLastCity } from '@/data/storedKeys'
import { isNonBlankText } from '@/data/values'
import { crash } from '@/platform/crash'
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

/** What the first tab stands on: whose posts it shows, and of which city. */
export class HomeController extends BaseController {
  userSummary = SimpleUserInfo.make()
  city = storedCity()
  /** The chosen tab: 关注, 发现 or the city's. */
  tabIndex = 1
  /** The last search for the city, whether it still runs or not. */
  located = Promise.resolve()

  private readonly locationClient = markRaw(locationService.createClient())

  get cityName() {
    return this.city?.city || nearby
  }

  override onClose() {
    void stopLocationUpdates(this.locationClient)
  }

  /** Goes on with the session of the last run, as far as the server still knows it. */
  protected override async load() {
    await verifyRefreshToken().catch(reportError)
    autoLoginChat().catch(reportError)
    await this.loadHomeUserBrief().catch(reportError)
  }

  /** Everything that depends on who is signed in. */
  refresh() {
    return this.loadAndMarkCompleted()
  }

  override onUserLogout() {
    this.userSummary = SimpleUserInfo.make()
  }

  private async loadHomeUserBrief() {
    if (!userSession.isLoggedIn) return
    const user = await fetchSimpleUserInfo()
    if (!userSession.isLoggedIn) return
    // The server sends both in one text, as in "Lv3 热心邻居".
    const [level = null, levelName = null] = user.level?.split(' ') ?? []
    this.userSummary = Object.assign(user, { level, levelName })
    crash.setUser(user.userId ?? '', user.nickName ?? '')
  }

  /** Finds out in which city the phone is. It may ask for the permission, but opens no settings. */
  locateCity(effort: PermissionEffort = 'ask'): Promise<void> {
    const search = this.findCity(effort).then((city) => {
      if (search === this.located) this.setCity(city)
    })
    this.located = search
    return search
  }

  private async findCity(effort: PermissionEffort): Promise<City> {
    const position = await locateOnce(this.locationClient, { effort })
    debugPrint(`城市：${position?.city}, code：${position?.cityCode}`)
    const { city, cityCode } = position ?? {}
    return isNonBlankText(cityCode) ? { city: city ?? '', cityCode } : { city: nearby, cityCode: 0 }
  }

  /** It is stored first, because the lists' requests carry its code. */
  private setCity(city: City) {
    void KeyValueStore.setJson('lastCityStorageKey', city)
    this.city = city
  }
}
