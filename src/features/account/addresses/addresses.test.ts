import { expect, test, vi } from 'vitest'
import { openController, attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { useBackend } from '@/net/testBackend'
import { maskPhone } from '@/data/phoneNumbers'
import { gcjToBd09 } from '@/platform/coordinates'
import { mapService } from '@/platform/map'
import { AddressEditController } from './AddressEditController'
import { AddressManageController } from './AddressManageController'
import {
  fetchAddressInfo,
  fetchAddressList,
  saveAddress,
  ShippingAddress,
  updateAddress,
} from './shippingAddresses'

const around = useBackend()
useTestPages('/addressManage', '/map')

test.each([
  ['13812345678', '138****5678'],
  ['12345678', '123****8'],
  ['1234567', '1234567'],
  ['', ''],
])('masks the number %s as %s', (phone, shown) => expect(maskPhone(phone)).toBe(shown))

async function pick(edit: AddressEditController, name: string) {
  const picking = edit.pickPlace()
  await expect.poll(() => pages.current?.path).toBe('/map')
  pages.current!.close({ name, address: '花园路', location: { latitude: 23, longitude: 113 } })
  await picking
  return edit.entries.houseNumber
}

test('replaces the name of the previous place and keeps the typed text', async () => {
  const edit = attachToPage(new AddressEditController(), {}, '/addOrEditAddress')
  expect([await pick(edit, '东门'), await pick(edit, '西门')]).toEqual(['东门', '西门'])
  edit.entries.houseNumber += ' 5栋 302'
  expect(await pick(edit, '长青书店')).toBe('长青书店 5栋 302')
  edit.entries.houseNumber = '5栋 302'
  expect(await pick(edit, '东门')).toBe('5栋 302')
})

test.each([
  ['长青书店 3幢201', '东门 3幢201'],
  ['3幢201', '3幢201'],
])('changes the saved house number "%s" to "%s" for a new place', async (saved, changed) => {
  const [bookshop, building] = [
    { latitude: 22.55, longitude: 114.06 },
    { latitude: 22.5501, longitude: 114.06 },
  ]
  const places = [
    { name: '3幢', location: gcjToBd09(building) },
    { name: '长青书店', location: gcjToBd09(bookshop) },
  ]
  vi.spyOn(mapService, 'reverseGeocode').mockResolvedValueOnce({ places })
  const edit = attachToPage(new AddressEditController(), {}, '/addOrEditAddress')
  Object.assign(edit.entries, { houseNumber: saved, lat: bookshop.latitude, lon: bookshop.longitude })
  expect(await pick(edit, '东门')).toBe(changed)
})

test('replaces the default address by a new one', async () => {
  const address = ShippingAddress.make({
    contact: '阿禾',
    phone: '13800000001',
    acquiesce: 1,
    address: '花园路',
  })
  await saveAddress(address)
  const addresses = await fetchAddressList()
  expect(addresses.filter(({ acquiesce }) => acquiesce).map(({ contact }) => contact)).toEqual(['阿禾'])

  const [{ body }] = await around.backend.requests('/v2/user/address/save')
  expect(body).toEqual({ ...ShippingAddress.toJson(ShippingAddress.make()), ...body, id: null })

  const saved = addresses.at(-1)!
  await updateAddress(ShippingAddress.make({ ...saved, contact: '阿禾（新）' }))
  expect((await fetchAddressInfo(saved.id!)).contact).toBe('阿禾（新）')
})

test('returns the tapped address to a checkout, and otherwise ignores the tap', async () => {
  const checkout = await openController(AddressManageController, '/addressManage', {
    parameters: { type: 'select' },
  })
  const [, second] = checkout.controller.addresses
  checkout.controller.choose(second)
  expect(await checkout.closed).toMatchObject({ id: 'a2', phone: '13912345678' })

  const { controller } = await openController(AddressManageController, '/addressManage')
  controller.choose(second)
  expect(controller.page.isOpen).toBe(true)
})

test('keeps the entries of an address during reloads and failures', async () => {
  const edit = attachToPage(new AddressEditController(), { id: 'a2' }, '/addOrEditAddress')
  await edit.save()
  edit.entries.contact = ''
  await edit.loadAndMarkCompleted()
  edit.entries.contact = '阿禾（新）'
  await edit.loadAndMarkCompleted()
  await around.backend.answer({ path: '/v2/user/address/update', body: { code: 500, message: '服务器忙' } })
  await expect(edit.save()).rejects.toThrow()
  expect([edit.entries.contact, edit.page.isOpen]).toEqual(['阿禾（新）', true])

  await edit.save()
  expect(await edit.page.result).toBe(true)
  expect(await around.backend.requests('/v2/user/address/update')).toHaveLength(2)
  expect((await fetchAddressInfo('a2')).contact).toBe('阿禾（新）')
})

test('saves each new address once after lost responses', async () => {
  const { length: before } = await fetchAddressList()
  const save = async (houseNumber: string) => {
    const edit = attachToPage(new AddressEditController(), {}, '/addOrEditAddress')
    await edit.loadAndMarkCompleted()
    Object.assign(edit.entries, { contact: '阿禾', phone: '13800000001', address: '花园路', houseNumber })
    await edit.save()
  }
  const lose = () => around.backend.answer({ path: '/v2/user/address/save', drop: 'answer' })
  await lose()
  await save('2')
  await lose()
  await around.backend.answer({ path: '/v2/user/address/list', status: 500 })
  await expect(save('3')).rejects.toThrow()
  await save('3')
  const added = (await fetchAddressList()).slice(before)
  expect(added.map(({ houseNumber }) => houseNumber)).toEqual(['2', '3'])
})
