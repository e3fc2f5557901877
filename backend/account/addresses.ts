/*
 * Keeps a list of addresses for each user and serves the routes that list, find, save, update and
 * delete them. The routes reach the caller's list through addressesOf and change that same array
 * in place. Saving and updating both go through put, which keeps at most one address marked as the
 * default.
 */
import { signedIn, type Call, type Routes } from '../routes.ts'
import { isKnown, userWith } from './people.ts'
import { eachInWorld } from '../world.ts'

export interface Address {
  id: string
  contact: string
  phone: string
  /** 1: the default address. */
  acquiesce: number
  address: string
  houseNumber: string
  lat: number
  lon: number
}

const place = { lat: 31.2304, lon: 121.4737 }

export const home = { address: '澄川市澄川区花园路128弄', houseNumber: '3号楼1601室' }

/**
 * Empty parts are left out, so an address without a house number has no trailing space.
 */
export const fullAddress = ({ address, houseNumber }: Pick<Address, 'address' | 'houseNumber'>) =>
  [address, houseNumber].filter(Boolean).join(' ')

/**
 * The contact is derived from the user id alone, so later changes of name or number don't show
 * here.
 */
const sampleAddresses = (userId: string): Address[] => [
  {
    id: 'a1',
    contact: userWith(userId).nickName,
    phone: userWith(userId).phone,
    acquiesce: 1,
    ...home,
    ...place,
  },
  {
    id: 'a2',
    contact: '欧阳慕容·阿不都热合曼·艾则孜（物业前台代收）',
    phone: '13912345678',
    acquiesce: 0,
    address: '澄川市澄川区滨江大道南段2588号澄川里创意园区二期（原第三棉纺厂旧址）',
    houseNumber: '7号楼北侧货梯厅旁边的快递驿站，工作日九点到十八点有人',
    ...place,
  },
]

const ofUser = eachInWorld((userId) => (isKnown(userId) ? sampleAddresses(userId) : []))
export const addressesOf = (call: Call) => ofUser(call.world, signedIn(call).userId)

function put(call: Call, address: Address) {
  const addresses = addressesOf(call)
  // Clears the former default before the new one is written. An address that isn't the default
  // leaves the others alone.
  if (address.acquiesce) addresses.forEach((other) => (other.acquiesce = 0))
  const known = addresses.find(({ id }) => id === address.id)
  // Merges into the stored address, so fields missing from the request keep their values.
  if (known) Object.assign(known, address)
  else addresses.push(address)
}

/**
 * Shared by all users and worlds, so saved ids don't collide: "new1", "new2" and so on.
 */
let lastId = 0
const path = 'POST /v2/user/address'

export const addressRoutes: Routes = {
  [`${path}/list`]: addressesOf,
  [`${path}/acquiesce`]: (call) => addressesOf(call).find(({ acquiesce }) => acquiesce),
  [`${path}/info`]: (call) => addressesOf(call).find(({ id }) => id === call.body.id),
  // The id comes after the spread, so it overrides an id sent by the app and put appends the
  // address.
  [`${path}/save`]: (call) => put(call, { ...(call.body as object as Address), id: `new${++lastId}` }),
  [`${path}/update`]: (call) => put(call, call.body as object as Address),
  [`${path}/delete`]: (call) => {
    const addresses = addressesOf(call)
    const at = addresses.findIndex(({ id }) => id === call.body.id)
    // Without the check, an unknown id would give -1 and splice would remove the last address.
    if (at >= 0) addresses.splice(at, 1)
  },
}
