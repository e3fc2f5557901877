import { shallowReactive } from 'vue'

interface Overlay {
  kind: 'loading' | 'toast' | 'success' | 'error'
  text: string
  /** How far the work has come, from 0 to 1, where that is known. */
  progress?: number
  /** The page whose work it shows. */
  page?: unknown
}

/** The one loading indicator or toast of the app, which the root view draws. */
export const overlay = shallowReactive({ shown: null as Overlay | null })

/** The page in view, which the page stack knows: an indicator that begins now belongs to it, and goes with it. */
export const pageInView = { get: (): unknown => undefined }

const toastDuration = 2000
let ending: ReturnType<typeof setTimeout> | undefined

function show(shown: Overlay | null, duration?: number) {
  clearTimeout(ending)
  overlay.shown = shown
  if (duration) ending = setTimeout(show, duration, null)
}

/** Gives what ends this indicator and no other. */
function showIndicator(shown: Omit<Overlay, 'kind'>) {
  const indicator: Overlay = { ...shown, kind: 'loading', page: pageInView.get() }
  show(indicator)
  return () => overlay.shown === indicator && show(null)
}

/** No text, when it is given as none. */
export const showLoading = (text: string | null = '加载中...') => showIndicator({ text: text ?? '' })

export const showProgress = (progress: number, text: string) =>
  showIndicator({ text, progress: Math.min(progress, 1) })

/** Ends the loading indicator; a toast that has taken its place stays. */
export function hideLoading() {
  if (overlay.shown?.kind === 'loading') show(null)
}

/** The page has gone, and whoever is on another one need not wait for what it was doing. */
export const endIndicatorOf = (page: unknown) => void (overlay.shown?.page === page && hideLoading())

const toast = (kind: 'toast' | 'success' | 'error') => (text: string) => show({ kind, text }, toastDuration)
export const showToast = toast('toast')
export const showSuccessToast = toast('success')
export const showErrorToast = toast('error')
