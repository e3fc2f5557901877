import { changeEarlier } from '@/framework/overlays/settleEarlier'
import { sendOnce } from '@/net/sendOnce'
import { fetchAddressList, saveAddress, updateAddress, type ShippingAddress } from './shippingAddresses'

const contentOf = ({ contact, phone, address, houseNumber }: ShippingAddress) => [
  contact,
  phone,
  address,
  houseNumber,
]

/** Adds an address once, however often it is tried. */
export const addAddress = (address: ShippingAddress, isSameOne: boolean) =>
  sendOnce<unknown>({
    thing: 'address',
    content: contentOf(address),
    send: () => saveAddress(address),
    look: async () => (await fetchAddressList()).map((own) => ({ content: contentOf(own), answer: own.id })),
    settle: changeEarlier(isSameOne, '上次的地址已经保存', (id) =>
      updateAddress({ ...address, id: id as string }),
    ),
  })
