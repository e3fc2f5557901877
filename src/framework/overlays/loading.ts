import { hideLoading, overlay, showLoading, showLoadingText, showToast } from '@/net/overlay'
import { wait } from '../timing/wait'

const styledColor = '#B11818'
const longest = 10_000

/** How many pieces of work are still under the loading overlay. */
let open = 0
let safety: ReturnType<typeof setTimeout> | undefined

/** Shows the loading overlay until every caller has called `dismissLoadingSoon`, but for 10 s at the most. */
export function showStyledLoading(text?: string) {
  open++
  showLoadingText(text, 'none', styledColor)
  restartLoadingTimeout()
}

export function dismissLoadingSoon() {
  setTimeout(() => {
    open = isLoadingShown() ? Math.max(0, open - 1) : 0
    if (!open) endStyledLoading()
  }, 300)
}

export const isLoadingShown = () => overlay.shown !== null

export function restartLoadingTimeout() {
  clearTimeout(safety)
  safety = setTimeout(endStyledLoading, longest)
}

function endStyledLoading() {
  open = 0
  clearTimeout(safety)
  hideLoading()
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
  if (isLoadingShown()) return false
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
