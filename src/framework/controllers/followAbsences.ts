import { watchConnectivity } from '@/net/connectivity'
import { quietly } from '@/net/requestDefaults'
import { shell } from '@/platform/shell'
import { changedAt, now } from './dataChanged'
import { forEachVisible, reloadVisible } from './liveControllers'

/** In milliseconds. Paying in another app takes less. */
const minimum = 5 * 60_000

/**
 * Updates the visible pages when the app returns after a while in the background, as if the user had returned from a
 * page above: orders have expired, and prices, stock and tasks have changed.
 */
export function followAbsences() {
  let leftAt = Infinity
  const stopWatching = watchConnectivity((isOnline) => isOnline && quietly(reloadVisible))
  const stopFollowing = shell.onLifecycle((state) => {
    if (state === 'paused') leftAt = Date.now()
    if (state !== 'resumed') return
    const isLong = Date.now() - leftAt >= minimum
    leftAt = Infinity
    if (!isLong) return
    changedAt.absence = now()
    // Without a network, those that watch `absence` reload once it is back.
    quietly(() => forEachVisible((controller) => controller.onPageVisibleAgain()))
  })
  return () => {
    stopWatching()
    stopFollowing()
  }
}
