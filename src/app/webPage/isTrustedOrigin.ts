import { buildSettings } from '@/data/buildSettings'

/** Whether a page's origin is one of our own: exactly such a host, over https. */
export const isTrustedOrigin = (origin: string) =>
  buildSettings.trustedWebHosts.some((host) => origin === `https://${host}`) ||
  (origin !== '' && origin === buildSettings.localBackend)
