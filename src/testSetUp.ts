import WebSocket from 'ws'

/** What the browser gives the app and Node.js doesn't. */
const stored = new Map<string, string>()
const localStorage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
  removeItem: (key: string) => void stored.delete(key),
}
Object.assign(globalThis, { localStorage, WebSocket })
