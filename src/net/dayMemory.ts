import { KeyValueStore } from '@/data/keyValueStore'
import { serverNow } from './serverClock'

const day = 24 * 60 * 60 * 1000

/** What is remembered for a day, by the server's clock, also when the app has been closed meanwhile. */
export const dayMemory = <T extends { since: number }>(key: string) => ({
  read: () => ((KeyValueStore.getJson(key) ?? []) as T[]).filter(({ since }) => since > serverNow() - day),
  write: (entries: T[]) => void KeyValueStore.setJson(key, entries),
})
