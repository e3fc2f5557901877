const isSecurePage = () => location.protocol === 'https:'

/**
 * Loads resources with `http:` URLs, such as QQ's avatars, over HTTPS. On a phone the app's page is served
 * over HTTPS and can't load them otherwise.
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
