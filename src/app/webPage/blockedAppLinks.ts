/**
 * Recognises addresses that contain one of these markers anywhere, with upper and lower case
 * distinguished.
 */
const blockedAppLinkMarkers = [
  'tbopen://',
  'openapp.jdmobile:',
  'vmallPullUpApp?launchExtra',
  'yanxuan://homepage',
  'mishop://',
]

export const isBlockedAppLink = (address: string) =>
  blockedAppLinkMarkers.some((marker) => address.includes(marker))
