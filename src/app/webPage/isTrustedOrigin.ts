/*
 * Compares whole origins, so another port or a longer host name doesn't match.
 */
import { buildSettings } from '@/data/buildSettings'

export const isTrustedOrigin = (origin: string) =>
  buildSettings.trustedWebHosts.some((host) => origin === `https://${host}`) ||
  (origin !== '' && origin === buildSettings.localBackend)
