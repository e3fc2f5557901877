import { showLoading } from './loading'
import { showErrorToast, showToast } from './toasts'

/** How requests show that they run or have failed. */
export const requestFeedback = { showLoading: () => showLoading(null), showToast, showErrorToast }
