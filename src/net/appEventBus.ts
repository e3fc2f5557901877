type Listener = (value: unknown) => void

const listeners = new Map<unknown, Listener[]>()

/** Notices between parts of the app that don't know each other. */
export const AppEventBus = {
  on(event: unknown, listener: Listener) {
    listeners.set(event, [...(listeners.get(event) ?? []), listener])
  },
  /** Calls those who listen at this moment, the last one first. */
  emit(event: unknown, value: unknown = null) {
    listeners
      .get(event)
      ?.toReversed()
      .forEach((listener) => listener(value))
  },
  /** Drops the listener, or everyone who listens to the event. */
  off(event: unknown, listener?: Listener) {
    const others = listener ? (listeners.get(event) ?? []).filter((other) => other !== listener) : []
    if (others.length) listeners.set(event, others)
    else listeners.delete(event)
  },
}
