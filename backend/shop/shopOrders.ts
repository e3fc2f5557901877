/*
 * Turns chosen products into a price preview or a placed order. Both paths pick their items the
 * same way, from a product page or from the cart, and turn them into lines whose amounts are added
 * up by the same functions, so preview and order agree on the total. Creating an order also
 * collects the stock to take, needs an address if something is sent, and clears the ordered items
 * from the cart at the end.
 */
import { addressesOf, fullAddress } from '../account/addresses.ts'
import { pickupPoints } from '../food/shops.ts'
import { placeOrder } from '../orders/placeOrder.ts'
import { Refusal, type Call } from '../routes.ts'
import {
  byShop,
  cartOf,
  checkStock,
  removeItems,
  lineOf,
  stockFor,
  type Line,
  type CartItem,
} from './carts.ts'

const [point] = pickupPoints
/**
 * Rounds to cents, because sums of fractions drift: 0.1 + 0.2 gives 0.30000000000000004, which
 * becomes 30 after scaling and rounding, then 0.3.
 */
const round = (amount: number) => Math.round(amount * 100) / 100
const sum = (lines: Line[], amount: (line: Line) => number) =>
  round(lines.reduce((total, line) => total + amount(line), 0))

/** `source` 1: a product from its page, 2: lines of the cart. */
function itemsOf(call: Call): CartItem[] {
  // The cast to `never` lets the fields pass as whatever type is needed below. Nothing checks them
  // at run time.
  const { source, cartIds, productId, skuId, count, waybillType } = call.body as Record<string, never>
  const items =
    source === 1
      ? [{ productId, skuId, count, expressType: waybillType }]
      : cartOf(call).filter(({ id }) => (cartIds as string[]).includes(id!))
  // Also reached when none of the sent cart ids is in the cart any more. Later code reads
  // `lines[0]`, so it relies on at least one item.
  if (!items.length) throw new Refusal(500, '请选择商品')
  return items
}

function amountsOf(lines: Line[]) {
  const productAmount = sum(lines, ({ totalPrice }) => totalPrice)
  const freight = sum(lines, ({ freight }) => freight)
  return { productAmount, freight, totalAmount: round(productAmount + freight) }
}

export function confirmOrder(call: Call) {
  const items = itemsOf(call)
  checkStock(call.world, items)
  const lines = items.map((item) => lineOf(call.world, item))
  const amounts = amountsOf(lines)
  return {
    ...amounts,
    discountAmount: 0,
    payAmount: amounts.totalAmount,
    shopInfoList: byShop(lines).map(({ lines, ...shop }) => ({ ...shop, productList: lines })),
  }
}

export function createOrder(call: Call) {
  const items = itemsOf(call)
  const takes = items.map((item) => stockFor(call.world, item))
  const lines = items.map((item) => lineOf(call.world, item))
  // One line to be sent is enough to require an address. An order that mixes both kinds gets the
  // address as well as the pickup point.
  const isSent = lines.some(({ expressType }) => expressType === 1)
  const address = addressesOf(call).find(({ id }) => id === call.body.userAddressId)
  if (isSent && !address) throw new Refusal(500, '请选择收货地址')

  // Adds the names that order pages read. Empty parts of the sku text are dropped, so "#red##L"
  // becomes "red L".
  const ordered = lines.map((line) => ({
    ...line,
    productPrice: line.price,
    skuName: line.sku.split('#').filter(Boolean).join(' '),
  }))
  const { freight, totalAmount } = amountsOf(lines)
  const order = placeOrder(call, {
    type: 3,
    totalAmount,
    details: {
      shopId: lines[0].shopId,
      freight,
      remarks: call.body.remarks,
      ...(isSent && {
        userAddress: address,
        orderAddressVO: {
          address: fullAddress(address!),
          contact: address!.contact,
          phone: address!.phone,
        },
      }),
      ...(lines.some(({ expressType }) => expressType !== 1) && {
        waybillVO: { ...point, intro: point.name, remarks: '付款后次日 10:00 起', contact: '020-88880000' },
      }),
      shopProductOrderList: byShop(ordered).map(({ lines, ...shop }) => ({
        ...shop,
        shopProductOrderVOSList: lines,
      })),
      productOrderList: ordered,
    },
    takes,
  })
  // Comes after the order is placed, so a refusal there leaves the cart as it was. Items from a
  // product page have no id and pass "" instead.
  removeItems(
    call,
    items.map(({ id }) => id ?? ''),
  )
  return { orderNo: order.orderNo }
}
