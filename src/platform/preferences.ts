import { Preferences } from '@capacitor/preferences'
import { browserPhone, onPhone } from './phone'

type Preference = string | boolean | number | string[]

interface Vault {
  readAll(): Promise<[key: string, json: string | null][]>
  write(key: string, json: string): Promise<void>
  remove(key: string): Promise<void>
}

/** Values that were set before `open` take precedence over stored ones. */
function storeIn(vault: Vault) {
  const values = new Map<string, Preference>()
  return {
    async open() {
      for (const [key, json] of await vault.readAll()) {
        const value = values.get(key) ?? decoded(json)
        if (value !== null) values.set(key, value)
      }
    },
    get: (key: string) => values.get(key) ?? null,
    has: (key: string) => values.has(key),
    /** `get` returns the new value at once. Resolves to false if it couldn't be stored. */
    set(key: string, value: Preference): Promise<boolean> {
      values.set(key, value)
      return written(() => vault.write(key, JSON.stringify(value)))
    },
    remove(key: string): Promise<boolean> {
      values.delete(key)
      return written(() => vault.remove(key))
    },
  }
}

function decoded(json: string | null): Preference | null {
  try {
    return JSON.parse(json ?? 'null')
  } catch {
    return null
  }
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

export const preferences = storeIn(onPhone ? phoneVault() : browserVault())
/** Credentials. Phones encrypt them, which makes `open` slower. */
export const secrets = onPhone ? storeIn(encryptedVault()) : preferences

export const isPreference = (key: string) => /^\d*preferences\//.test(key)

function browserVault(): Vault {
  const prefix = `${browserPhone}preferences/`
  return {
    readAll: async () =>
      Object.keys(localStorage)
        .filter((key) => key.startsWith(prefix))
        .map((key) => [key.slice(prefix.length), localStorage.getItem(key)]),
    write: async (key, json) => localStorage.setItem(prefix + key, json),
    remove: async (key) => localStorage.removeItem(prefix + key),
  }
}

function phoneVault(): Vault {
  return {
    async readAll() {
      const { keys } = await Preferences.keys()
      return Promise.all(keys.map(async (key) => [key, (await Preferences.get({ key })).value]))
    },
    write: (key, value) => Preferences.set({ key, value }),
    remove: (key) => Preferences.remove({ key }),
  }
}

function encryptedVault(): Vault {
  const plugin = () => import('@aparajita/capacitor-secure-storage')
  return {
    async readAll() {
      const { SecureStorage } = await plugin()
      // Null if the value can't be decrypted.
      const read = (key: string) => SecureStorage.getItem(key).catch(() => null)
      return Promise.all((await SecureStorage.keys()).map(async (key) => [key, await read(key)]))
    },
    write: async (key, json) => (await plugin()).SecureStorage.setItem(key, json),
    remove: async (key) => (await plugin()).SecureStorage.removeItem(key),
  }
}
