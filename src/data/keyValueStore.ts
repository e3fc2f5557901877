import { preferences } from '@/platform/preferences'

/**
 * The app's small lasting values. Reads see a write at once. A value that can't be read as what is asked for
 * counts as none: a damaged entry must not keep the app from working.
 */
export const KeyValueStore = {
  open: () => preferences.open(),
  getString(key: string, byDefault = ''): string {
    const value = preferences.get(key)
    return typeof value === 'string' ? value : byDefault
  },
  getBool: (key: string): boolean => preferences.get(key) === true,
  getJson(key: string): unknown {
    try {
      return JSON.parse(KeyValueStore.getString(key, 'null'))
    } catch {
      return null
    }
  },
  setBool: (key: string, value: boolean): Promise<boolean> => preferences.set(key, value),
  setString: (key: string, value: string): Promise<boolean> => preferences.set(key, value),
  setJson: (key: string, value: unknown): Promise<boolean> => preferences.set(key, JSON.stringify(value)),
  remove: (key: string): Promise<boolean> => preferences.remove(key),
}
