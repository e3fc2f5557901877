import { showLoading } from './loading'
import { showErrorToast, showToast } from './toasts'

/** How the request client shows loading and errors. */
export const requestFeedback = { showLoading: () => showLoading(null), showToast, showErrorToast }
