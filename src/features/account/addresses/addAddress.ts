import { isSameJson } from '@/data/decodeJson'
import { markAddressesChanged } from '@/framework/controllers/dataChanged'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import { fetchAddressList, saveAddress, type ShippingAddress } from './shippingAddresses'

const contentOf = ({ contact, phone, address, houseNumber, acquiesce }: ShippingAddress) => [
  contact,
  phone,
  address,
  houseNumber,
  acquiesce === 1,
]

export function addAddress(address: ShippingAddress) {
  const content = contentOf(address)
  return sendUnlessThere<unknown>(['address', content], {
    send: () => saveAddress(address),
    // The server may make the first address the default one.
    find: async () =>
      (await fetchAddressList()).find((own) =>
        isSameJson(contentOf({ ...own, acquiesce: own.acquiesce && address.acquiesce }), content),
      ),
  }).finally(markAddressesChanged)
}
