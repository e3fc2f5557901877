import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { KeyValueStore } from '@/data/keyValueStore'
import { readLastCity } from '@/data/storedKeys'
import { useBackend } from '@/net/testBackend'
import { crash } from '@/platform/crash'
import { permissions } from '@/platform/permissions'
import { HomeController } from './HomeController'
import { PhoneCity } from '@/features/feed/lists/phoneCity'
import { shortenCityName } from './shortenCityName'

const around = useBackend()
const storeCity = (city: object) => KeyValueStore.setJson('lastCityStorageKey', city)
const shenzhen = { city: '深圳市', cityCode: '340' }

beforeEach(() => {
  void storeCity({})
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
})

test.each([
  ['深圳市', '深圳'],
  ['香港特别行政区', '香港'],
  ['延边朝鲜族自治州', '延边'],
  ['伊犁哈萨克自治州', '伊犁'],
  ['黔东南苗族侗族自治州', '黔东南'],
  ['阿里地区', '阿里'],
  ['附近', '附近'],
])('shortens %s to %s', (name, short) => {
  expect(shortenCityName(name)).toBe(short)
})

test('shows the last city until the phone has been located', async () => {
  await storeCity({ city: '', cityCode: '1' })
  expect(new PhoneCity().name).toBe('附近')
  await storeCity({ city: '北京市', cityCode: '131' })
  const phone = reactive(new PhoneCity())
  expect(phone.name).toBe('北京市')
  await phone.locate()
  expect([phone.name, readLastCity()]).toEqual(['深圳市', shenzhen])
})

test('shows 附近 without the location permission, and opens no settings', async () => {
  await storeCity(shenzhen)
  vi.spyOn(permissions, 'status').mockResolvedValue('denied')
  const openSettings = vi.spyOn(permissions, 'openAppSettings')
  const phone = reactive(new PhoneCity())
  await phone.locate()
  expect([phone.name, readLastCity()]).toEqual(['附近', { city: '附近', cityCode: 0 }])
  expect(openSettings).not.toHaveBeenCalled()
})

test('ignores the result of a location request that a newer one has replaced', async () => {
  const phone = reactive(new PhoneCity())
  await Promise.all([phone.locate(), phone.locate()])
  expect(phone.name).toBe('深圳市')
})

test.each([
  ['an error', { status: 500 }],
  ['an invalid response', { body: { code: 200, data: 'Welcome' } }],
])('loads the user’s summary even if the session check returns %s', async (_, response) => {
  const setUser = vi.spyOn(crash, 'setUser')
  await around.backend.answer({ path: '/v2/user/checkRefreshToken', ...response })
  await around.backend.answer({ path: '/v1/openim/user/getUserSig', status: 500 })
  const home = reactive(new HomeController())
  await home.refresh()
  expect(home.userSummary).toMatchObject({ nickName: '许知夏', level: 'Lv3', levelName: '热心邻居' })
  expect(setUser).toHaveBeenCalledWith('13800000000', '许知夏')
})
