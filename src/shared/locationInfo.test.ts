import { expect, test } from 'vitest'
import { fullAddress, LocationInfo } from './locationInfo'

test.each([
  [{ address: '滨江路1号', detailAddress: '二楼' }, '滨江路1号二楼'],
  [{ address: '滨江路1号' }, '滨江路1号'],
  [{ detailAddress: '三号楼门口' }, '三号楼门口'],
  [{ name: '码头', address: '', detailAddress: '' }, null],
])('what is known of a place makes its address', (place, address) => {
  expect(fullAddress(LocationInfo.make(place))).toBe(address)
})
