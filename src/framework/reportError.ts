import { ApiFailure } from '@/net/apiErrors'
import { showErrorToast, showToast } from './overlays/toasts'
import { crash } from '@/platform/crash'
import { NotInThisBuild } from '@/platform/phone'

/** For an error that nobody is left to handle. The user has already seen why a request failed. */
export function reportError(error: unknown) {
  if (error instanceof ApiFailure) return
  console.error(error)
  crash.report(error)
}

/** For what the user has done and nothing else has handled: at the least they hear that it did not work. */
export function reportFailedAction(error: unknown) {
  if (error instanceof NotInThisBuild) return showToast(error.message)
  reportError(error)
  if (!(error instanceof ApiFailure)) showErrorToast('操作失败，请重试')
}
