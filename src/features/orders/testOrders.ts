export function sampleOrder(orderType: number, number: number) {
  const type = String(orderType).padStart(2, '0')
  return { orderType, orderNo: `20261201${type}0000000${number}`, orderId: `${type}${number}` }
}
