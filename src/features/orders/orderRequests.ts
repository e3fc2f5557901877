import { apiPost } from '@/net/apiClient'

const request =
  (path: string, body: (id: string) => object = (orderNo) => ({ orderNo }), removes = false) =>
  async (id: string): Promise<void> =>
    void (await apiPost(path, { data: body(id), showLoading: true, removes }))

const withRemark = (orderNo: string) => ({ orderNo, refundRemark: '' })
const ofParent = (pOrderNo: string) => ({ pOrderNo })
const byId = (id: string) => ({ id })

export const removeTotalOrder = request('/v1/totalOrder/remove', undefined, true)
export const completeShopOrder = request('/v2/shop/order/complete')

export const cancelActivityOrder = request('/v2/activity/order/cancel')
export const cancelZoneOrder = request('/v2/zone/order/cancelOrder')
export const cancelFoodOrder = request('/v1/food/order/cancel', byId)
export const cancelShopOrder = request('/v2/shop/order/cancel')
export const cancelRestaurantOrder = request('/v2/rest/order/cancel')
export const cancelScenicOrder = request('/v1/fun/order/cancel', ofParent)

export const applyActivityOrderRefund = request('/v2/activity/order/refundApply', withRemark)
export const applyZoneOrderRefund = request('/v2/zone/order/refundApply', withRemark)
export const requestFoodOrderRefund = request('/v1/food/order/refund', byId)
export const applyShopOrderRefund = request('/v2/shop/order/refundApply')
export const refundRestaurantOrder = request('/v2/rest/order/refund')
export const refundScenicOrder = request('/v1/fun/order/refund', ofParent)
