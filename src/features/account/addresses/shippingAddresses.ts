import { markAddressesChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { existing, id, list, real, record, text, whole, type RecordOf } from '@/data/records'

export const ShippingAddress = record({
  id,
  contact: text,
  phone: text,
  /** 1: the default address. */
  acquiesce: whole,
  address: text,
  provinceName: text,
  cityName: text,
  districtName: text,
  lat: real,
  lon: real,
  houseNumber: text,
})
export type ShippingAddress = RecordOf<typeof ShippingAddress>

export const fullAddress = ({ address, houseNumber }: ShippingAddress) =>
  [address, houseNumber].filter(Boolean).join(' ')

const path = '/v2/user/address'

export const fetchAddressList = () => apiPost(`${path}/list`, { data: {}, read: list(ShippingAddress).read })
export const fetchAddressInfo = (id: string) =>
  apiPost(`${path}/info`, { data: { id }, read: existing(ShippingAddress) })
export const fetchDefaultAddress = () =>
  apiPost(`${path}/acquiesce`, { data: {}, read: (json) => ShippingAddress.read(json) })

export const saveAddress = (address: ShippingAddress) => apiPost(`${path}/save`, { data: address })

/** Reloads the lists even after a failure, because the server may have saved the change. */
const change = (action: string, data: object, removes?: boolean) =>
  apiPost(`${path}/${action}`, { data, removes, repeatable: true }).finally(markAddressesChanged)
export const updateAddress = (address: ShippingAddress) => change('update', address)
export const deleteAddress = (id: string) => change('delete', { id }, true)
