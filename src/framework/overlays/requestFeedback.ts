/*
 * Bundles the feedback shown around a request; null gives the indicator an empty text in place of
 * the default one.
 */
import { showLoading } from './loading'
import { showErrorToast, showToast } from './toasts'

export const requestFeedback = { showLoading: () => showLoading(null), showToast, showErrorToast }
