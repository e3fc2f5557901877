import { reportError } from '../reportError'

let isFirstTap = true
let isPending = false

/**
 * Keeps a burst of taps from running anything more than once. The app has one pending action at a time: a tap's
 * action runs after the interval, and taps made until then are dropped, on whatever page. Only the first tap of the
 * run acts at once.
 */
export function throttleTap(action: () => unknown, interval = 500) {
  if (isFirstTap) {
    isFirstTap = false
    void run(action)
  } else if (!isPending) {
    isPending = true
    setTimeout(() => {
      isPending = false
      void run(action)
    }, interval)
  }
}

async function run(action: () => unknown) {
  try {
    await action()
  } catch (error) {
    reportError(error)
  }
}
