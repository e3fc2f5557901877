/*
 * Loads each built-in environment by its stored name and checks the resulting settings.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { loadEnvironment } from './environment'

afterEach(() => vi.unstubAllGlobals())

test.each(Object.keys(__ENVIRONMENTS__))(
  'loads an absolute URL, or none, for the maintenance service of %s',
  async (name) => {
    // Gives relative service addresses a known page URL to be resolved against.
    vi.stubGlobal('location', new URL('https://app.example/?link=x'))
    await KeyValueStore.setString('envFilename', `.env.${name}`)
    loadEnvironment()
    expect(globalSettings.environmentName).toBe(name.toUpperCase())
    // The optional group also accepts an empty value, but not a bare path.
    expect(globalSettings.maintenanceBaseUrl).toMatch(/^(https?:\/\/.+)?$/)
  },
)
