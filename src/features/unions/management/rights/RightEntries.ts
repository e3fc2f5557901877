import { UnionEquity } from '../../unionRecords'

/** The rights of a union while they are written. */
export class RightEntries {
  rows: (UnionEquity & { name: string; description: string })[] = []

  /** One without a title or without a text is none yet. */
  get complete() {
    return this.rows.filter(({ name, description }) => name && description)
  }

  /** With one to begin with. */
  fill(rights: UnionEquity[]) {
    this.rows = []
    for (const right of rights.length ? rights : [undefined]) this.add(right)
  }

  add(right?: UnionEquity) {
    const { name, description, ...rest } = UnionEquity.make(right)
    this.rows.push({ ...rest, name: name ?? '', description: description ?? '' })
  }

  /** What a form that is compared with its beginning knows of them: nobody misses an empty row. */
  toJSON() {
    return this.rows.filter(({ name, description }) => name || description)
  }
}
