import { reactive } from 'vue'
import { now } from '@/framework/controllers/dataChanged'

/**
 * What changes of records while pages show them, by their ids: from the newest answer that held the record, and from
 * what has been done since. It shows wherever the record does, with what pages have loaded left as it was.
 */
export class NewestFacts<R extends { id: string | null }, K extends keyof R> {
  private readonly facts = reactive(new Map()) as Map<string, Pick<R, K>>
  private readonly loadedAt = new Map<string | null, number>()

  constructor(private readonly keys: readonly K[]) {}

  of(record: R): Pick<R, K> {
    return this.known(record.id) ?? record
  }

  known(id: string | null) {
    return this.facts.get(id ?? '')
  }

  /** When the last response that held the record arrived. */
  timeOf(id: string | null) {
    return this.loadedAt.get(id) ?? 0
  }

  /** To be called with every answer. */
  take(records: R[]) {
    for (const record of records) {
      const facts = Object.fromEntries(this.keys.map((key) => [key, record[key]])) as Pick<R, K>
      if (record.id) this.facts.set(record.id, facts)
      this.loadedAt.set(record.id, now())
    }
  }

  forget() {
    this.facts.clear()
  }

  change(id: string | null, changed: (before: Pick<R, K>) => Partial<Pick<R, K>>) {
    const before = this.known(id)
    if (before) this.facts.set(id!, { ...before, ...changed(before) })
  }
}
