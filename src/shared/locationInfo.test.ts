import { expect, test } from 'vitest'
import { LocationInfo, placeText } from './locationInfo'

test.each([
  [{ address: '滨江路1号', detailAddress: '二楼' }, '码头', '滨江路1号二楼'],
  [{ address: '滨江路1号' }, '码头', '滨江路1号'],
  [{ address: '', detailAddress: '东门集合' }, '无名湖', '无名湖'],
  [{ detailAddress: '东门集合' }, '', '东门集合'],
  [null, '码头', '码头'],
])('shows %o with the name "%s" as "%s"', (zone, zoneName, shown) => {
  expect(placeText({ zoneInfo: zone && LocationInfo.make(zone), zoneName })).toBe(shown)
})
