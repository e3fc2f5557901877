import { hideLoading, overlay, showLoading, showToast } from '@/net/overlay'
import { wait } from '../timing/wait'

interface RunOptions {
  loadingText?: string
  successText?: string
  showLoading?: boolean
}

/**
 * Runs an action under the loading indicator. The answer tells whether it ran: it doesn't while something is
 * still shown, as after a double tap.
 */
export async function runWithLoading(action: () => unknown, options: RunOptions = {}): Promise<boolean> {
  if (overlay.shown) return false
  const { loadingText = null, successText, showLoading: isShown = true } = options
  if (isShown) showLoading(loadingText)
  try {
    await Promise.all([action(), wait(isShown ? 800 : 0)])
  } finally {
    hideLoading()
  }
  if (successText) {
    showToast(successText)
    await wait(2300)
  }
  return true
}
