import { markAddressesChanged } from '@/framework/controllers/dataChanged'
import { apiPost } from '@/net/apiClient'
import { existing, id, list, real, record, text, whole, type RecordOf } from '@/data/records'

export const ShippingAddress = record({
  id,
  contact: text,
  phone: text,
  /** 1: the address that orders start with. */
  acquiesce: whole,
  /** Of the place on the map. */
  address: text,
  provinceName: text,
  cityName: text,
  districtName: text,
  lat: real,
  lon: real,
  /** What leads from the place to the door. */
  houseNumber: text,
})
export type ShippingAddress = RecordOf<typeof ShippingAddress>

/** From the place to the door. */
export const fullAddress = ({ address, houseNumber }: ShippingAddress) =>
  [address, houseNumber].filter(Boolean).join(' ')

const path = '/v2/user/address'

export const fetchAddressList = () => apiPost(`${path}/list`, { data: {}, read: list(ShippingAddress).read })
export const fetchAddressInfo = (id: string) =>
  apiPost(`${path}/info`, { data: { id }, read: existing(ShippingAddress) })
/** The one that orders start with; null where the user has none. */
export const fetchDefaultAddress = () =>
  apiPost(`${path}/acquiesce`, { data: {}, read: (json) => ShippingAddress.read(json) })

export const saveAddress = (address: ShippingAddress) => apiPost(`${path}/save`, { data: address })

/** The server may have done it even without a response. */
const change = (action: string, data: object, removes?: boolean) =>
  apiPost(`${path}/${action}`, { data, removes }).finally(markAddressesChanged)
export const updateAddress = (address: ShippingAddress) => change('update', address)
export const deleteAddress = (id: string) => change('delete', { id }, true)
