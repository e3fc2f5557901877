import { ApiFailure } from '@/net/apiErrors'
import { crash } from '@/platform/crash'

/** For an error that nobody is left to handle. The user has already seen why a request failed. */
export function reportError(error: unknown) {
  if (error instanceof ApiFailure) return
  console.error(error)
  crash.report(error)
}
