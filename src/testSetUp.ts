import WebSocket from 'ws'

/** Browser APIs that Node.js lacks. */
const stored = new Map<string, string>()
const localStorage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => void stored.set(key, value),
  removeItem: (key: string) => void stored.delete(key),
}
Object.assign(globalThis, { localStorage, WebSocket })
