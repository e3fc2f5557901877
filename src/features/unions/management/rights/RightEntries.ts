import { UnionEquity } from '../../unionRecords'

export class RightEntries {
  rows: (UnionEquity & { name: string; description: string })[] = []

  get complete() {
    return this.rows.filter(({ name, description }) => name && description)
  }

  /** Adds an empty row if there are no rights. */
  fill(rights: UnionEquity[]) {
    this.rows = []
    for (const right of rights.length ? rights : [undefined]) this.add(right)
  }

  add(right?: UnionEquity) {
    const { name, description, ...rest } = UnionEquity.make(right)
    this.rows.push({ ...rest, name: name ?? '', description: description ?? '' })
  }

  /** Forms compare this to find unsaved changes, so empty rows are left out. */
  toJSON() {
    return this.rows.filter(({ name, description }) => name || description)
  }
}
