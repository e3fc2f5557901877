import { pages } from '../navigation/pageStack'
import { wait } from '../timing/wait'
import { overlay } from './overlay'
import { showToast } from './toasts'

function showIndicator(text: string, progress?: number) {
  const indicator = { kind: 'loading', text, progress, page: pages.current } as const
  overlay.shown = indicator
  return () => {
    if (overlay.shown === indicator) overlay.shown = null
  }
}

export const showLoading = (text: string | null = '加载中...') => showIndicator(text ?? '')

export const showProgress = (progress: number, text: string) => showIndicator(text, Math.min(progress, 1))

export function hideLoading() {
  if (overlay.shown?.kind === 'loading') overlay.shown = null
}

interface RunOptions {
  loadingText?: string
  successText?: string
  showLoading?: boolean
}

/** Does nothing while another indicator or a toast is shown, for example after a double tap. */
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
