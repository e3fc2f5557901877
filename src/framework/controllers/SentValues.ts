import { reactive } from 'vue'

interface Line<V> {
  accepted?: V
  sending?: Promise<void>
}

/**
 * What the user changes with quick taps, by its id: a like, a follow, a count in a cart. A change shows at once wherever
 * the id does, with what pages have loaded left as it was. The newest goes to the server, one request at a time; when one
 * fails, what the server last accepted shows again. It lives outside the pages, because the last tap must arrive
 * after its page has gone.
 */
export class SentValues<V> {
  private readonly shown = reactive(new Map<string, V>()) as Map<string, V>
  private lines = new Map<string, Line<V>>()

  constructor(private readonly send: (id: string, value: V) => Promise<unknown>) {}

  /** The value of an id, from the one that a page has loaded. */
  get(id: string, loaded: V): V {
    return this.shown.has(id) ? this.shown.get(id)! : loaded
  }

  /** Ends when the server has all that was changed, or has refused it. */
  set(id: string, value: V): Promise<void> {
    this.shown.set(id, value)
    const line = this.lines.get(id) ?? {}
    this.lines.set(id, line)
    line.sending ??= this.sendNewest(id, line).finally(() => (line.sending = undefined))
    return line.sending
  }

  private async sendNewest(id: string, line: Line<V>) {
    const isKnown = () => this.lines.get(id) === line
    for (let value; isKnown() && (value = this.shown.get(id)!) !== line.accepted;) {
      try {
        await this.send(id, value)
        line.accepted = value
      } catch (error) {
        if (!isKnown()) return
        // A newer one may still be taken.
        if (this.shown.get(id) !== value) continue
        if (line.accepted === undefined) this.forget(id)
        else this.shown.set(id, line.accepted)
        throw error
      }
    }
  }

  /** From now on only what pages load shows; of all ids, when none is given. */
  forget(id?: string) {
    if (id === undefined) {
      this.shown.clear()
      this.lines = new Map()
    } else {
      this.shown.delete(id)
      this.lines.delete(id)
    }
  }
}
