import { onPhone } from './phone'

type Preference = string | boolean | number | string[]

/** Where the values lie: a browser's local storage, or the phone's encrypted store. */
interface Vault {
  readAll(): Promise<[key: string, value: Preference][]>
  write(key: string, value: Preference): Promise<void>
  remove(key: string): Promise<void>
}

const values = new Map<string, Preference>()
let vault: Vault

/** The phone's lasting store of small values. All of them are in memory once it is open. */
export const preferences = {
  async open() {
    vault = onPhone ? await phoneVault() : browserVault()
    values.clear()
    for (const [key, value] of await vault.readAll()) values.set(key, value)
  },
  get: (key: string) => values.get(key) ?? null,
  has: (key: string) => values.has(key),
  /** `get` gives the value at once; the answer tells whether it has been written, which a full store refuses. */
  set(key: string, value: Preference): Promise<boolean> {
    values.set(key, value)
    return written(() => vault.write(key, value))
  },
  remove(key: string): Promise<boolean> {
    values.delete(key)
    return written(() => vault.remove(key))
  },
}

async function written(write: () => Promise<void>) {
  try {
    await write()
    return true
  } catch (error) {
    console.error('preferences: not written', error)
    return false
  }
}

const prefix = 'preferences/'

/** Whether a key of the browser's local storage is one of the app's values, on whichever phone. */
export const isPreference = (key: string) => /^\d*preferences\//.test(key)

/** With "?phone=2" in its address a window is a second phone, on which somebody else can sign in. */
function browserVault(): Vault {
  const phone = new URLSearchParams(globalThis.location?.search).get('phone') ?? ''
  const prefix = `${phone}preferences/`
  return {
    readAll: async () =>
      Object.keys(localStorage)
        .filter((key) => key.startsWith(prefix))
        .flatMap((key) => {
          const value = decoded(localStorage.getItem(key))
          return value === null ? [] : [[key.slice(prefix.length), value] as [string, Preference]]
        }),
    write: async (key, value) => localStorage.setItem(prefix + key, JSON.stringify(value)),
    remove: async (key) => localStorage.removeItem(prefix + key),
  }
}

/** A damaged entry counts as none. */
function decoded(text: string | null): Preference | null {
  try {
    return JSON.parse(text ?? 'null')
  } catch {
    return null
  }
}

/** Encrypted with a key of the phone's key store, because the session's tokens are among the values. */
async function phoneVault(): Promise<Vault> {
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  await SecureStorage.setKeyPrefix(prefix)
  // The plugin refuses an empty key, and one of ours is empty.
  const named = (key: string) => `=${key}`
  return {
    async readAll() {
      const entries = await Promise.all(
        (await SecureStorage.keys()).map(async (key) => {
          // One that can't be decrypted counts as none.
          const value = (await SecureStorage.get(key, false).catch(() => null)) as Preference | null
          return value === null ? [] : [[key.slice(1), value] as [string, Preference]]
        }),
      )
      return entries.flat()
    },
    write: (key, value) => SecureStorage.set(named(key), value, false),
    remove: async (key) => void (await SecureStorage.remove(named(key))),
  }
}
