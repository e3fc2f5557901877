import type { HomeController } from '@/feed/home/HomeController'
import { reloadActiveFeedLists } from '@/feed/lists/feedLists'
import { isOnline, watchConnectivity } from '@/net/connectivity'
import { debugPrint } from '@/net/log'
import { network } from '@/platform/network'

/** A phone that can't tell counts as online. */
const isOnlineNow = () => network.connections().then(isOnline, () => true)

/** What the app does once its home is there; without a network, part of it as soon as that comes. */
export async function startHome(home: HomeController) {
  let wasOnline = await isOnlineNow()
  debugPrint(`当前网络状态：${wasOnline}`)
  if (wasOnline) return void home.locateCity()

  watchConnectivity((online) => {
    debugPrint(`网络状态变化：${wasOnline}->${online}`)
    if (!online || wasOnline) return
    wasOnline = true
    void home.locateCity()
    void home.refresh()
    reloadActiveFeedLists()
  })
}
