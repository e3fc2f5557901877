import { pages } from '../navigation/pageStack'
import { wait } from '../timing/wait'
import { overlay } from './overlay'
import { showToast } from './toasts'

/** Returns a function that ends this indicator and no other. */
function showIndicator(text: string, progress?: number) {
  const indicator = { kind: 'loading', text, progress, page: pages.current } as const
  overlay.shown = indicator
  return () => {
    if (overlay.shown === indicator) overlay.shown = null
  }
}

/** Null shows no text. */
export const showLoading = (text: string | null = '加载中...') => showIndicator(text ?? '')

/** The progress goes from 0 to 1. */
export const showProgress = (progress: number, text: string) => showIndicator(text, Math.min(progress, 1))

/** Ends any loading indicator, but no toast. */
export function hideLoading() {
  if (overlay.shown?.kind === 'loading') overlay.shown = null
}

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
