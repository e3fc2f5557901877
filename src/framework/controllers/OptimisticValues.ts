import { reactive } from 'vue'

interface Entry<V> {
  accepted?: V
  sending?: Promise<void>
}

/**
 * A change shows at once on all pages, and is undone if the request fails. Only the newest value of each id
 * is sent next. Keep instances outside of pages, so that the last tap is sent even if its page closes.
 */
export class OptimisticValues<V> {
  private readonly shown = reactive(new Map<string, V>()) as Map<string, V>
  private entries = new Map<string, Entry<V>>()

  constructor(private readonly send: (id: string, value: V) => Promise<unknown>) {}

  get(id: string, loaded: V): V {
    return this.shown.has(id) ? this.shown.get(id)! : loaded
  }

  set(id: string, value: V): Promise<void> {
    this.shown.set(id, value)
    const entry = this.entries.get(id) ?? {}
    this.entries.set(id, entry)
    entry.sending ??= this.sendNewest(id, entry).finally(() => (entry.sending = undefined))
    return entry.sending
  }

  private async sendNewest(id: string, entry: Entry<V>) {
    const isCurrent = () => this.entries.get(id) === entry
    for (let value; isCurrent() && (value = this.shown.get(id)!) !== entry.accepted;) {
      try {
        await this.send(id, value)
        entry.accepted = value
      } catch (error) {
        if (!isCurrent()) return
        // The server may still accept a newer value.
        if (this.shown.get(id) !== value) continue
        if (entry.accepted === undefined) this.forget(id)
        else this.shown.set(id, entry.accepted)
        throw error
      }
    }
  }

  forget(id?: string) {
    if (id === undefined) {
      this.shown.clear()
      this.entries = new Map()
    } else {
      this.shown.delete(id)
      this.entries.delete(id)
    }
  }
}
