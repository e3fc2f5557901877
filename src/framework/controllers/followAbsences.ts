import { isOnlineNow, watchConnectivity } from '@/net/connectivity'
import { quietly } from '@/net/requestDefaults'
import { shell } from '@/platform/shell'
import { changedAt, now } from './dataChanged'
import { forEachVisible } from './liveControllers'

/** In milliseconds. Paying in another app takes less. */
const minimum = 5 * 60_000

/**
 * Updates the visible pages when the app returns after a while in the background, as if the user had returned from a
 * page above: orders have expired, and prices, stock and tasks have changed. Pages that have failed to load do so once
 * the phone is online again.
 */
export function followAbsences() {
  let leftAt = Infinity
  /** The app has returned before the network. */
  let isWaiting = false
  const update = () => quietly(() => forEachVisible((controller) => controller.onPageVisibleAgain()))
  const stopWatching = watchConnectivity((isOnline) => {
    if (!isOnline) return
    // Not after a short loss: a submission may still need what its page has shown.
    if (isWaiting) update()
    isWaiting = false
    quietly(() => forEachVisible((controller) => controller.onOnlineAgain()))
  })
  const stopFollowing = shell.onLifecycle((state) => {
    if (state === 'paused') leftAt = Date.now()
    if (state !== 'resumed') return
    const isLong = Date.now() - leftAt >= minimum
    leftAt = Infinity
    if (!isLong) return
    changedAt.absence = now()
    void isOnlineNow().then((isOnline) => (isWaiting = !isOnline))
    update()
  })
  return () => {
    stopWatching()
    stopFollowing()
  }
}
