/*
 * Shows a text for 2000 ms. Through `showFor` it replaces an earlier toast and ends the current
 * page's loading indicator.
 */
import { showFor } from './overlay'

const toast = (kind: 'toast' | 'success' | 'error') => (text: string) => showFor(2000, { kind, text })
export const showToast = toast('toast')
export const showSuccessToast = toast('success')
export const showErrorToast = toast('error')
