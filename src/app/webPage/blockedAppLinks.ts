/** Shops that would rather be seen in their own apps. */
const blockedAppLinkMarkers = [
  'tbopen://',
  'openapp.jdmobile:',
  'vmallPullUpApp?launchExtra',
  'yanxuan://homepage',
  'mishop://',
]

export const isBlockedAppLink = (address: string) =>
  blockedAppLinkMarkers.some((marker) => address.includes(marker))
