import { onPhone } from './phone'

/** What a test, or a person in the console, does with a stand-in: `phone.weChat.next('pay', answer)`. */
export interface Script {
  /** Sets the outcome of the operation's next call; an `Error` makes it fail. */
  next(operation: string, answer: unknown): void
  /** Sends an event to everyone who listens for it. */
  emit(event: string, value?: unknown): void
}

const phone: Record<string, object> = {}
if (!onPhone) Object.assign(globalThis, { phone })

/**
 * The browser's side of a phone service: its lasting state, which can be changed through `phone`, the
 * scripted outcomes of its operations, and its events. A phone keeps some events until the app listens.
 */
export function standIn<S extends object>(name: string, state: S, keptEvents: string[] = []) {
  const outcomes = new Map<string, unknown[]>()
  const listeners = new Map<string, Set<(value: never) => void>>()
  const kept = new Map(keptEvents.map((event) => [event, [] as unknown[]]))

  const script: Script = {
    next: (operation, answer) => void outcomes.set(operation, [...(outcomes.get(operation) ?? []), answer]),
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
    /** The scripted outcome of this call, or else what the operation usually gives. */
    async answer<T>(operation: string, usual: T | (() => T | Promise<T>)): Promise<T> {
      const scripted = outcomes.get(operation)
      if (scripted?.length) {
        const outcome = scripted.shift()
        if (outcome instanceof Error) throw outcome
        return outcome as T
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

/** What the servers of a payment app do once it has been paid in: the local back end hears of it. */
export const tellOfPayment = (address: string, ticket: string) =>
  fetch(address, { method: 'POST', body: JSON.stringify({ ticket }) })
