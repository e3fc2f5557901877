import { preferences, secrets } from '@/platform/preferences'

/** Whoever has one of these can act as the user. */
const secretKeys = ['token', 'refreshToken', 'imUserSig', 'signOutToReport']

const storeOf = (key: string) => (secretKeys.includes(key) ? secrets : preferences)

/**
 * The app's small lasting values. Reads see a write at once. A value that can't be read as what is asked for
 * counts as none: a damaged entry must not keep the app from working.
 */
export const KeyValueStore = {
  /** Brings all values into memory but the secrets, which take longer. */
  open: () => preferences.open(),
  openSecrets: () => secrets.open(),
  getString(key: string, byDefault = ''): string {
    const value = storeOf(key).get(key)
    return typeof value === 'string' ? value : byDefault
  },
  getBool: (key: string): boolean => storeOf(key).get(key) === true,
  /** `read` makes of it what is asked for. */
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
