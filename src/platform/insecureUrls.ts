const isSecurePage = () => location.protocol === 'https:'

/**
 * Requests pictures and other resources with `http:` URLs, such as QQ's avatars, over HTTPS. A page served
 * over HTTPS, as the app is on a phone, can't load them otherwise.
 */
export function upgradeInsecureRequests() {
  if (!isSecurePage()) return
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = 'upgrade-insecure-requests'
  document.head.append(policy)
}

/** For URLs that the page doesn't request itself, such as those of native requests and web views. */
export const upgradeInsecureUrl = (address: string) =>
  isSecurePage() ? address.replace(/^http:/i, 'https:') : address
