/*
 * Checks who may edit a union's activity and what an edit leaves untouched, using an ordinary
 * member, an administrator and the organiser.
 */
import { expect, test } from 'vitest'
import { useSampleWorld } from '../testWorld.ts'

const as = useSampleWorld()
const [organiser, administrator, member] = ['13900000000', '13700000000', 'n1']

test('lets only managers of a union edit its activities, and keeps their organiser', async () => {
  const change = {
    id: 'u2',
    activityName: '周四练球',
    activityContent: '',
    activityImgArr: [],
    peoples: 12,
    price: 0,
    startTime: Date.now(),
    endTime: Date.now() + 1,
    zone: null,
    zoneId: '1',
    unionsId: '1',
  }
  // The refusal reads the same as for an activity that doesn't exist.
  await expect(as(member)('/v2/activity/update', change)).rejects.toThrow('活动不存在')
  await as(administrator)('/v2/activity/update', change)
  // The administrator made the change, yet the organiser stays. `zoneId` selects the venue, so its
  // address appears although `zone` is null.
  expect(await as(member)('/v2/activity/info', { id: 'u2' })).toMatchObject({
    activityName: '周四练球',
    createUserId: organiser,
    zone: { address: '滨江路1号', detailAddress: '羽毛球场（三号场）' },
  })
})
