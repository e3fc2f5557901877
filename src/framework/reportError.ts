import { ApiFailure } from '@/net/apiErrors'
import { showErrorToast, showToast } from './overlays/toasts'
import { crash } from '@/platform/crash'
import { NotInThisBuild } from '@/platform/phone'

/** Ignores failed requests, which were shown to the user already. */
export function reportError(error: unknown) {
  if (error instanceof ApiFailure) return
  console.error(error)
  crash.report(error)
}

/** Also shows a toast, unless the request has shown one. */
export function reportFailedAction(error: unknown) {
  if (error instanceof NotInThisBuild) return showToast(error.message)
  reportError(error)
  if (!(error instanceof ApiFailure)) showErrorToast('操作失败，请重试')
}
