import { buildSettings } from '@/data/buildSettings'

/** Whether the origin is exactly one of our own hosts, over HTTPS. */
export const isTrustedOrigin = (origin: string) =>
  buildSettings.trustedWebHosts.some((host) => origin === `https://${host}`) ||
  (origin !== '' && origin === buildSettings.localBackend)
