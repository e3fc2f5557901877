/*
 * Turns sent takeout items into a placed order, and builds the shop and dish details that table
 * bills reuse. Each item passes through `lineOf` with the shop id, and the resulting lines supply
 * both the total and the details. The delivery method then decides whether freight and an address
 * or a pickup point are added.
 */
import { addressesOf, fullAddress } from '../account/addresses.ts'
import { placeOrder } from '../orders/placeOrder.ts'
import { Refusal, signedIn, type Call } from '../routes.ts'
import { emptyCart, freight, lineOf, sumOf, type SentItem } from './carts.ts'
import { menus } from './menus.ts'
import { pickupPoints, shops } from './shops.ts'

type Line = ReturnType<typeof lineOf>

/**
 * An unknown shop or menu leaves its name undefined and does not refuse the order. Specs arrive as
 * one text, so `微辣、加面` becomes two entries.
 */
export function orderDetails({ body }: Call, lines: Line[]) {
  const shop = shops.find(({ id }) => id === body.shopId)
  return {
    shopName: shop?.name,
    shopId: body.shopId,
    incomeDeptId: shop?.incomeDeptId,
    items: lines.map(({ foodId, menuId, foodNumber: number, foodName: name, price, poster, specNames }) => ({
      foodId,
      menuId,
      menuName: menus[body.shopId]?.find(({ id }) => id === menuId)?.name,
      number,
      snapshot: { name, price, num: number, poster, spec: specNames ? specNames.split('、') : [] },
    })),
  }
}

export function orderTakeout(call: Call) {
  const { shopId, items, deliveryMethod, remark, phone } = call.body as never as {
    shopId: string
    items: SentItem[]
    deliveryMethod: number
    remark: string
    phone: string
  }
  if (!items.length) throw new Refusal(500, '请选择商品')
  const lines = items.map((item) => lineOf(shopId, item))
  // Freight in the total and `freightAmount` in the details depend on the same test for method 1,
  // so both must change together.
  const order = placeOrder(call, {
    type: 71,
    totalAmount: sumOf(lines) + (deliveryMethod === 1 ? freight : 0),
    details: {
      ...orderDetails(call, lines),
      deliveryMethod,
      remark,
      phone,
      ...(deliveryMethod === 1 ? delivery : pickup)(call),
    },
  })
  // The cart is emptied last: a refusal, such as a missing address, leaves it as it was.
  emptyCart(call)
  return order
}

function delivery(call: Call) {
  const address = addressesOf(call).find(({ id }) => id === call.body.userAddressId)
  if (!address) throw new Refusal(500, '请选择收货地址')
  return {
    userAddressId: address.id,
    deliveryAddr: { contact: signedIn(call).nickName, phone: call.body.phone },
    userAddress: fullAddress(address),
    deliveryDate: call.body.deliveryDate,
    freightAmount: freight,
  }
}

function pickup({ body }: Call) {
  const point = pickupPoints.find(({ id }) => id === body.pickupId)
  return {
    pickupId: point?.id,
    pickupAddr: point && { lat: point.lat, lon: point.lon },
    pickupAddrStr: point?.name,
    pickUpDate: body.pickupDate,
  }
}
