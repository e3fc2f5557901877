import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname } from 'node:path'
import type { Page } from '@playwright/test'
import packages from '../package.json' with { type: 'json' }

const folderOf = (name: string) => dirname(createRequire(import.meta.url).resolve(`${name}/package.json`))

/** The plugins and methods that Capacitor announces to the app, read from the Android sources. */
function pluginHeaders() {
  const sources = Object.keys(packages.dependencies)
    .filter((name) => /capacitor|phone-plugins/.test(name) && name !== '@capacitor/core')
    .flatMap((name) =>
      readdirSync(folderOf(name), { recursive: true, encoding: 'utf8' })
        .filter((file) => file.endsWith('.java'))
        .map((file) => readFileSync(`${folderOf(name)}/${file}`, 'utf8')),
    )
  const inherited = ['checkPermissions', 'requestPermissions', 'removeAllListeners']
  return sources.flatMap((source) => {
    const name = /@CapacitorPlugin\(\s*name = "(\w+)"/.exec(source)?.[1]
    if (!name) return []
    const own = [...source.matchAll(/@PluginMethod\S*\s+public void (\w+)/g)].map(([, method]) => method)
    const methods = [...own, ...inherited].map((name) => ({ name, rtype: 'promise' }))
    return [{ name, methods: [...methods, { name: 'addListener' }, { name: 'removeListener' }] }]
  })
}

interface Phone {
  /** Options of all calls of a plugin method, such as "Http.request". */
  callsOf(operation: string): Promise<Record<string, unknown>[]>
  /** Sends a plugin event, such as "App.backButton". */
  emit(event: string, data?: object): Promise<void>
  /** Replaces a plugin method from the next start on: "Device.getInfo", "() => ({ androidSDKVersion: 31 })". */
  answer(operation: string, answer: string): Promise<unknown>
}

/** Simulates an Android phone: Capacitor's own bridge script runs with stand-ins for the native plugins. */
export async function playAndroid(page: Page): Promise<Phone> {
  const bridge = readFileSync(
    `${folderOf('@capacitor/android')}/capacitor/src/main/assets/native-bridge.js`,
    'utf8',
  )
  await page.addInitScript(`if (self === top) {
    window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} };
    (${phone.toString()})();
    ${bridge};
    window.Capacitor.PluginHeaders = ${JSON.stringify(pluginHeaders())};
  }`)
  return {
    callsOf: (operation) => page.evaluate(`android.callsOf('${operation}')`),
    emit: (event, data = {}) => page.evaluate(`android.emit('${event}', ${JSON.stringify(data)})`),
    answer: (operation, answer) =>
      page.addInitScript(`if (self === top) android.answers['${operation}'] = ${answer}`),
  }
}

/** Runs in the page. */
function phone() {
  type Options = Record<string, never>
  // Both stores use the browser's localStorage, so that `app.signIn()` works here too.
  const prefix = 'preferences/'
  const storedKeys = () =>
    Object.keys(localStorage).flatMap((key) => (key.startsWith(prefix) ? [key.slice(prefix.length)] : []))
  const stored = (key: string) => localStorage.getItem(prefix + key)
  const store = (key: string, value: string | null) =>
    value === null ? localStorage.removeItem(prefix + key) : localStorage.setItem(prefix + key, value)
  const plain = (key: string) => key.replace('capacitor-storage_', '')
  const answers: Record<string, (options: Options) => unknown> = {
    'Http.request': async ({ address, method, headers, body }) => {
      const answer = await fetch(address, { method, headers, body: body ?? undefined })
      const { status, statusText } = answer
      return { status, statusText, headers: Object.fromEntries(answer.headers), text: await answer.text() }
    },
    'Display.modes': () => {
      const mode = { id: 1, width: 1080, height: 2400, refreshRate: 60 }
      return { modes: [mode, { ...mode, id: 2, refreshRate: 120 }], active: mode }
    },
    'Display.insets': () => ({ top: 30, bottom: 16 }),
    'Permissions.checkPermissions': () => ({
      notification: 'prompt',
      camera: 'prompt',
      roughLocation: 'granted',
    }),
    'Permissions.requestPermissions': () => ({
      notification: 'granted',
      camera: 'denied',
      roughLocation: 'granted',
    }),
    'Device.getInfo': () => ({ androidSDKVersion: 35 }),
    'Device.getId': () => ({ identifier: 'android-id' }),
    'App.getInfo': () => ({ version: '1.2.3' }),
    'Network.getStatus': () => ({ connected: true, connectionType: 'cellular' }),
    'AppLauncher.canOpenUrl': () => ({ value: true }),
    'AppLauncher.openUrl': () => ({ completed: true }),
    'AppPackage.download': ({ fileName }) => ({ path: `/packages/${fileName}` }),
    'WebPages.canGoBack': () => ({ value: false }),
    'Preferences.keys': () => ({ keys: storedKeys() }),
    'Preferences.get': ({ key }) => ({ value: stored(key) }),
    'Preferences.set': ({ key, value }) => store(key, value),
    'Preferences.remove': ({ key }) => store(key, null),
    'SecureStorage.getPrefixedKeys': ({ prefix }) => ({ keys: storedKeys().map((key) => prefix + key) }),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: stored(plain(prefixedKey)) }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => store(plain(prefixedKey), data),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => store(plain(prefixedKey), null),
  }
  const calls: Record<string, Options[]> = {}
  const listeners: Record<string, string[]> = {}
  const kept: [string, object][] = []
  const respond = (response: object) =>
    androidBridge.onmessage({ data: JSON.stringify({ success: true, ...response }) })
  const androidBridge = {
    onmessage: (_: { data: string }) => {},
    async postMessage(message: string) {
      const { callbackId, pluginId, methodName, options } = JSON.parse(message)
      const call = `${pluginId}.${methodName}`
      ;(calls[call] ??= []).push(options)
      if (methodName === 'addListener') {
        ;(listeners[`${pluginId}.${options.eventName}`] ??= []).push(callbackId)
        return kept.splice(0).forEach(([event, data]) => emit(event, data))
      }
      try {
        respond({ callbackId, data: (await answers[call]?.(options)) ?? {} })
      } catch (error) {
        respond({ callbackId, success: false, error: { message: String(error) } })
      }
    },
  }
  /** Keeps an event until the first listener is added. */
  function emit(event: string, data: object) {
    if (!listeners[event]) kept.push([event, data])
    listeners[event]?.forEach((callbackId) => respond({ callbackId, data, save: true }))
  }
  const callsOf = (operation: string) => calls[operation] ?? []
  Object.assign(globalThis, { androidBridge, android: { callsOf, emit, answers } })
}
