const isSecurePage = () => location.protocol === 'https:'

/**
 * On a phone the app is a secure page, which shows nothing that comes unencrypted. Some addresses still begin with
 * "http:", as those of QQ's avatars; their servers know both ways.
 */
export function askSecurely() {
  if (!isSecurePage()) return
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = 'upgrade-insecure-requests'
  document.head.append(policy)
}

/** The address by which such a page can show another one. */
export const securely = (address: string) => (isSecurePage() ? address.replace(/^http:/i, 'https:') : address)
