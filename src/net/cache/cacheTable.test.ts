import sqlite3InitModule from '@sqlite.org/sqlite-wasm'
import { expect, test } from 'vitest'
import { CacheTable } from './cacheTable'

test('keeps the newest value of each key, and no trace of cleared ones', async () => {
  const sqlite = await sqlite3InitModule()
  const database = new sqlite.oo1.DB()
  const table = new CacheTable(database)
  table.insertOrUpdate({ key: '/a', value: '{"a":1}', time: 1 })
  table.insertOrUpdate({ key: "/b'; drop table table_cache; --", value: 'null', time: 2 })
  table.insertOrUpdate({ key: '/a', value: '{"a":2}', time: 3 })

  expect(new CacheTable(database).allRows()).toEqual([
    { key: '/a', value: '{"a":2}', time: 3 },
    { key: "/b'; drop table table_cache; --", value: 'null', time: 2 },
  ])
  table.clear()
  expect(table.allRows()).toEqual([])
  const file = new TextDecoder('latin1').decode(sqlite.capi.sqlite3_js_db_export(database))
  expect(file).toContain('table_cache')
  expect(file).not.toContain('{"a":2}')
})
