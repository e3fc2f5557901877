import { ApiFailure } from '@/net/apiErrors'
import { showToast } from '@/net/overlay'
import { crash } from '@/platform/crash'
import { NotInThisBuild } from '@/platform/phone'

/** For an error that nobody is left to handle. The user has already seen why a request failed. */
export function reportError(error: unknown) {
  if (error instanceof ApiFailure) return
  if (error instanceof NotInThisBuild) return showToast(error.message)
  console.error(error)
  crash.report(error)
}
