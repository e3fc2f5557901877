import { quoted } from '@/data/values'
import { sendOnce } from '@/framework/sendOnce'
import { fetchAddressList, saveAddress, updateAddress, type ShippingAddress } from './shippingAddresses'

const contentOf = ({ contact, phone, address, houseNumber, acquiesce }: ShippingAddress) => [
  ...[contact, phone, address, houseNumber],
  acquiesce === 1,
]

/** Adds an address once, however often it is tried. */
export const addAddress = (address: ShippingAddress) =>
  sendOnce<unknown>({
    thing: 'address',
    content: contentOf(address),
    send: () => saveAddress(address),
    look: async () =>
      (await fetchAddressList()).map((own) => ({
        // It may have become the default although nobody asked for that.
        content: contentOf({ ...own, acquiesce: own.acquiesce && address.acquiesce }),
        answer: own.id,
        says: `${own.contact}的地址${quoted(own.address)}刚才已经保存`,
      })),
    change: (id) => updateAddress({ ...address, id: id as string }),
  })
