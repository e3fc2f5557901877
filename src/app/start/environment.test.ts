import { afterEach, expect, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { KeyValueStore } from '@/data/keyValueStore'
import { loadEnvironment } from './environment'

afterEach(() => vi.unstubAllGlobals())

test.each(Object.keys(__ENVIRONMENTS__))(
  'the maintenance service of %s has a whole address, or the platform answers for it',
  async (name) => {
    vi.stubGlobal('location', new URL('https://app.example/?link=x'))
    await KeyValueStore.setString('envFilename', `.env.${name}`)
    loadEnvironment()
    expect(globalSettings.environmentName).toBe(name.toUpperCase())
    expect(globalSettings.maintenanceBaseUrl).toMatch(/^(https?:\/\/.+)?$/)
  },
)
