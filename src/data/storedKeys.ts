import { globalSettings } from './globalSettings'
import { isJsonMap, type JsonMap } from './json'
import { KeyValueStore } from './keyValueStore'

export const readToken = () => KeyValueStore.getString('token')
export const readRefreshToken = () => KeyValueStore.getString('refreshToken')
export const getStoredUserId = () => KeyValueStore.getString('userId')
export const readStoredImUserId = () => KeyValueStore.getString('imUserId')
export const readStoredImUserSig = () => KeyValueStore.getString('imUserSig')
/** The push service's device token is stored under the empty key. */
export const readStoredDeviceToken = () => KeyValueStore.getString('')

export const storeDeviceToken = (token: string) => KeyValueStore.setString('', token)

/** `{city, cityCode}` of the chosen city. */
export function readLastCity(): JsonMap | null {
  const city = KeyValueStore.getJson('lastCityStorageKey')
  return isJsonMap(city) ? city : null
}

export const readCurrentCommunityId = () => KeyValueStore.getString('current_communityId_key')
export const storeCurrentCommunityId = (id: string) => KeyValueStore.setString('current_communityId_key', id)

function storeToken(token: string) {
  void KeyValueStore.setString('token', token)
  globalSettings.globalNotLoggedIn = !token.trim()
}
export const storeUserId = (id: string) => KeyValueStore.setString('userId', id)
export const storeImUserId = (id: string) => void KeyValueStore.setString('imUserId', id)
export const storeImUserSig = (signature: string) => void KeyValueStore.setString('imUserSig', signature)

/** The user's data that is kept for the next start. Listed here because its features may not be loaded at a sign-out. */
const userKeys = ['ownProfile', 'hasWallet', 'firstPosts', 'unfinishedPost']
export const forgetUserValues = () => userKeys.forEach((key) => void KeyValueStore.remove(key))

export interface Credentials {
  uToken: string
  refreshToken: string
  userSig: string
  imUserId: string
}

export function storeCredentials(given: { [key in keyof Credentials]?: string | null }) {
  storeToken(given.uToken ?? '')
  void KeyValueStore.setString('refreshToken', given.refreshToken ?? '')
  storeImUserId(given.imUserId ?? '')
  storeImUserSig(given.userSig ?? '')
}
