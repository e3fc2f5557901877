import { preferences, secrets } from '@/platform/preferences'

const secretKeys = ['token', 'refreshToken', 'imUserSig', 'signOutToReport']

const storeOf = (key: string) => (secretKeys.includes(key) ? secrets : preferences)

/** A value of the wrong type counts as missing, so that a damaged entry can't break the app. */
export const KeyValueStore = {
  /** Leaves out the secrets, which take longer to decrypt. */
  open: () => preferences.open(),
  openSecrets: () => secrets.open(),
  getString(key: string, byDefault = ''): string {
    const value = storeOf(key).get(key)
    return typeof value === 'string' ? value : byDefault
  },
  getBool: (key: string): boolean => storeOf(key).get(key) === true,
  getJson<T = unknown>(key: string, read = (json: unknown) => json as T): T | null {
    try {
      return read(JSON.parse(KeyValueStore.getString(key, 'null')))
    } catch {
      return null
    }
  },
  setBool: (key: string, value: boolean): Promise<boolean> => storeOf(key).set(key, value),
  setString: (key: string, value: string): Promise<boolean> => storeOf(key).set(key, value),
  setJson: (key: string, value: unknown): Promise<boolean> => storeOf(key).set(key, JSON.stringify(value)),
  remove: (key: string): Promise<boolean> => storeOf(key).remove(key),
}
