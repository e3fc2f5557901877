import { onPhone } from './phone'

/** Controls a stand-in from a test or the console, as in `phone.weChat.next('pay', result)`. */
export interface Script {
  /** Result of the operation's next call. An `Error` is thrown. */
  next(operation: string, result: unknown): void
  emit(event: string, value?: unknown): void
}

const phone: Record<string, object> = {}
if (!onPhone) Object.assign(globalThis, { phone })

/** Tests and the console control it through `phone`. `keptEvents` wait for the first subscription. */
export function standIn<S extends object>(name: string, state: S, keptEvents: string[] = []) {
  const results = new Map<string, unknown[]>()
  const listeners = new Map<string, Set<(value: never) => void>>()
  const kept = new Map(keptEvents.map((event) => [event, [] as unknown[]]))

  const script: Script = {
    next: (operation, result) => void results.set(operation, [...(results.get(operation) ?? []), result]),
    emit(event, value) {
      const handlers = listeners.get(event)
      if (handlers?.size) handlers.forEach((handler) => handler(value as never))
      else kept.get(event)?.push(value)
    },
  }
  phone[name] = Object.assign(state, script)

  return {
    state: state as S & Script,
    emit: script.emit,
    async respond<T>(operation: string, usual: T | (() => T | Promise<T>)): Promise<T> {
      const scripted = results.get(operation)
      if (scripted?.length) {
        const result = scripted.shift()
        if (result instanceof Error) throw result
        return result as T
      }
      return usual instanceof Function ? usual() : usual
    },
    on<T>(event: string, handler: (value: T) => void) {
      const handlers = listeners.get(event) ?? new Set()
      listeners.set(event, handlers.add(handler))
      kept
        .get(event)
        ?.splice(0)
        .forEach((value) => handler(value as T))
      return () => void handlers.delete(handler)
    },
  }
}

export const reportPayment = (address: string, ticket: string) =>
  fetch(address, { method: 'POST', body: JSON.stringify({ ticket }) })
