/**
 * On a phone the app is a secure page, which shows nothing that comes unencrypted. Some addresses still begin with
 * "http:", as those of QQ's avatars; their servers know both ways.
 */
export function askSecurely() {
  if (location.protocol !== 'https:') return
  const policy = document.createElement('meta')
  policy.httpEquiv = 'Content-Security-Policy'
  policy.content = 'upgrade-insecure-requests'
  document.head.append(policy)
}
