const isSecurePage = () => location.protocol === 'https:'

/** The phone's page is served over HTTPS, so it can't load `http:` URLs, such as those of QQ's avatars. */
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
