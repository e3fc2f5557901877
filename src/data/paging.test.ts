import { expect, test } from 'vitest'
import { pagedData } from './paging'
import { id, record } from './records'

test('reads a page with unreadable rows, unless no row is readable', () => {
  const read = pagedData(record({ id }))
  expect(read({ totalCount: '10', pageSize: '10.0', list: [{ id: 'a' }] })).toEqual({
    totalCount: 10,
    pageSize: 10,
    currPage: 0,
    totalPage: 0,
    received: 1,
    list: [{ id: 'a' }],
  })
  expect(read(null).list).toEqual([])
  expect(() => read({ list: ['?'] })).toThrow()
  expect(read({ list: [{ id: 'a' }, { id: {} }, { id: 'b' }] })).toMatchObject({
    received: 3,
    list: [{ id: 'a' }, { id: 'b' }],
  })
})
