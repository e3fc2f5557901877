import { watchConnectivity } from '@/net/connectivity'
import { quietly } from '@/net/requestDefaults'
import { shell } from '@/platform/shell'
import { changedAt, now } from './dataChanged'
import { forEachVisible } from './liveControllers'

/** In milliseconds. Paying in another app takes less. */
const minimum = 5 * 60_000

/**
 * Updates the visible pages when the app returns after a while in the background, or the phone is online again, as if
 * the user had returned from a page above: orders have expired, and prices, stock and tasks have changed.
 */
export function followAbsences() {
  let leftAt = Infinity
  const update = () => quietly(() => forEachVisible((controller) => controller.onPageVisibleAgain()))
  // The network can come back after the app.
  const stopWatching = watchConnectivity((isOnline) => isOnline && update())
  const stopFollowing = shell.onLifecycle((state) => {
    if (state === 'paused') leftAt = Date.now()
    if (state !== 'resumed') return
    const isLong = Date.now() - leftAt >= minimum
    leftAt = Infinity
    if (!isLong) return
    changedAt.absence = now()
    update()
  })
  return () => {
    stopWatching()
    stopFollowing()
  }
}
