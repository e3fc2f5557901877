import { expect, test } from 'vitest'
import { isOnline } from './connectivity'

test('counts any connection but none as online', () => {
  expect([isOnline([]), isOnline(['none']), isOnline(['none', 'vpn']), isOnline(['other'])]).toEqual([
    false,
    false,
    true,
    true,
  ])
})
