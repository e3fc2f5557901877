import type { Database } from '@sqlite.org/sqlite-wasm'

export interface CacheRow {
  key: string
  value: string
  /** In seconds since 1970. */
  time: number
}

const schemaVersion = 3
const createTable =
  "create table table_cache ( \n  id integer primary key autoincrement, \n  key text not null,\n  value text DEFAULT '{}',\n  time integer not null,\n  UNIQUE(key)\n  )\n"

export class CacheTable {
  constructor(private readonly database: Database) {
    // Overwrites deleted rows in the file.
    database.exec('PRAGMA secure_delete = ON')
    if (database.selectValue('PRAGMA user_version') === 0) {
      database.exec(createTable)
      database.exec(`PRAGMA user_version = ${schemaVersion}`)
    }
  }

  allRows(): CacheRow[] {
    return this.database.selectObjects(
      "select key, ifnull(value, '') as value, time from table_cache",
    ) as unknown as CacheRow[]
  }

  insertOrUpdate({ key, value, time }: CacheRow) {
    this.database.exec({
      sql:
        'insert into table_cache (key, value, time) values (?, ?, ?) ' +
        'on conflict (key) do update set value = excluded.value, time = excluded.time',
      bind: [key, value, time],
    })
  }

  clear() {
    this.database.exec('delete from table_cache')
  }
}
