import { expect, test } from 'vitest'
import { decodeJson, encodeJson } from '@/data/decodeJson'
import { asListT } from '@/data/records'
import { globalSettings } from '@/data/globalSettings'
import { useBackend } from '@/net/testBackend'
import { idsOf, TeamMember } from './assignment/teams'
import { fetchMaintenanceProfile, maintenanceUrl } from './maintenanceService'
import { PendingOrder } from './pendingOrders'
import { parseMaintenanceType } from './taskKinds'

const around = useBackend()

test('sends requests with the user’s token to the service’s own address', async () => {
  expect(await fetchMaintenanceProfile()).toMatchObject({ nickName: '许知夏', userRole: 0 })
  const [{ path, headers }] = await around.backend.requests()
  expect([path, headers.utoken]).toEqual(['/maintenance/v2/user/profile/13800000000', 'token-13800000000-0'])
})

test('sends requests to the platform if the service has no address', async () => {
  globalSettings.maintenanceBaseUrl = ''
  expect(maintenanceUrl('/v2/asset/panel/data')).toBe('/v2/asset/panel/data')
  await fetchMaintenanceProfile()
  expect((await around.backend.requests())[0].path).toBe('/v2/user/profile/13800000000')
})

test.each([
  ['2', 2],
  [2, 2],
  ['0', 0],
  [4, null],
  [-1, null],
  ['', null],
  ['null', null],
  [undefined, null],
])('parses the task kind %j as %j', (value, kind) => {
  expect(parseMaintenanceType(value)).toBe(kind)
})

test('sends a worker’s id with all its digits', () => {
  const workers = '[{"userId":1780000000000000123},{"userId":13800000000}]'
  const ids = idsOf(asListT(TeamMember, decodeJson(workers))!)
  expect(encodeJson(ids)).toBe('[1780000000000000123,13800000000]')
})

test('reads a task whose values have other types', () => {
  const { type, pendingOrderNum, dueStartTime, dueEndTime, name } = PendingOrder.fromJson({
    type: '3',
    pendingOrderNum: 17,
    dueStartTime: '1767200000',
    dueEndTime: 'soon',
  })
  expect([type, pendingOrderNum, dueStartTime, dueEndTime, name]).toEqual([
    3,
    '17',
    new Date(1767200000000),
    null,
    null,
  ])
})
