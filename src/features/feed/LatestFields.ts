import { reactive } from 'vue'
import { now } from '@/framework/controllers/dataChanged'

/** The latest values of some fields, by record id. Pages read them here, so that all show the same. */
export class LatestFields<R extends { id: string | null }, K extends keyof R> {
  private readonly fields = reactive(new Map()) as Map<string, Pick<R, K>>
  private readonly loadedAt = new Map<string | null, number>()

  constructor(private readonly keys: readonly K[]) {}

  of(record: R): Pick<R, K> {
    return this.known(record.id) ?? record
  }

  known(id: string | null) {
    return this.fields.get(id ?? '')
  }

  timeOf(id: string | null) {
    return this.loadedAt.get(id) ?? 0
  }

  /** Must be called with the records of every response. */
  update(records: R[]) {
    for (const record of records) {
      const fields = Object.fromEntries(this.keys.map((key) => [key, record[key]])) as Pick<R, K>
      if (record.id) this.fields.set(record.id, fields)
      this.loadedAt.set(record.id, now())
    }
  }

  forget() {
    this.fields.clear()
  }

  change(id: string | null, changed: (before: Pick<R, K>) => Partial<Pick<R, K>>) {
    const before = this.known(id)
    if (before) this.fields.set(id!, { ...before, ...changed(before) })
  }
}
