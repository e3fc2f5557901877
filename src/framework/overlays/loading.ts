import { pages } from '../navigation/pageStack'
import { wait } from '../timing/wait'
import { overlay, showOn } from './overlay'
import { showToast } from './toasts'

/** Returns the function that ends the indicator. Pass the page after a wait, because another may be above it by then. */
export const showLoading = (text: string | null = '加载中...', page = pages.current) =>
  showOn(page, { kind: 'loading', text: text ?? '' })

export const showProgress = (progress: number, text: string, page = pages.current) =>
  showOn(page, { kind: 'loading', text, progress: Math.min(progress, 1) })

interface RunOptions {
  loadingText?: string
  successText?: string
  showLoading?: boolean
}

/** Does nothing while another indicator or a toast is shown, for example after a double tap. */
export async function runWithLoading(action: () => unknown, options: RunOptions = {}): Promise<boolean> {
  if (overlay.shown) return false
  const { loadingText = null, successText, showLoading: isShown = true } = options
  const endLoading = isShown ? showLoading(loadingText) : undefined
  try {
    await Promise.all([action(), wait(isShown ? 800 : 0)])
  } finally {
    endLoading?.()
  }
  if (successText) {
    showToast(successText)
    await wait(2300)
  }
  return true
}
