import { reportError } from '../reportError'

let isFirstTap = true
let isPending = false

/**
 * Runs the action after `interval` milliseconds, and drops all taps until then, on any page. Only the app's first
 * tap runs at once.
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
