import { apiPost } from '@/net/apiClient'
import { id, list, real, record, text, whole, type RecordOf } from '@/data/records'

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

const post = (what: string, data: object) => apiPost(`/v2/user/address/${what}`, { data })

export const fetchAddressList = () => post('list', {, read: list(ShippingAddress).read })
export const fetchAddressInfo = (id: string) => post('info', { id, read: ShippingAddress })
export const saveAddress = (address: ShippingAddress) => post('save', address)
export const updateAddress = (address: ShippingAddress) => post('update', address)
export const deleteAddress = (id: string) => post('delete', { id })
