import { fetchDefaultAddress, type ShippingAddress } from '@/features/account/addresses/shippingAddresses'
import { chooseAddress } from '@/features/account/routes'
import type { Ask } from '@/framework/controllers/BaseController'
import { markGoodsCartChanged } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { ApiRefusal } from '@/net/apiErrors'
import { showToast } from '@/framework/overlays/toasts'
import { OrderType } from '@/features/orders/orderTypes'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { DeliveryType } from '@/shared/deliveryTypes'
import {
  confirmShopOrder,
  createShopOrder,
  fromCart,
  goodsPurchase,
  ShopOrderConfirmResult,
  type OrderedGoods,
} from './shopOrderRequests'

export class ShopCheckOutController extends CheckoutController {
  confirm = ShopOrderConfirmResult.make()
  address: ShippingAddress | null = null
  remark = ''
  private hasPickedAddress = false

  private get goods(): OrderedGoods {
    const { page } = this
    const waybillType = parseInt(page.text('expressType'))
    return {
      source: page.text('type') === String(fromCart) ? fromCart : 1,
      productId: page.text('productId'),
      skuId: page.text('skuId'),
      count: parseInt(page.text('count')) || 0,
      waybillType: Number.isNaN(waybillType) ? null : waybillType,
      cartIds: page.text('cids').split(',').filter(Boolean),
    }
  }

  get lines() {
    return this.confirm.shopInfoList.flatMap(({ productList }) => productList)
  }

  get needsAddress() {
    return this.lines.some(({ expressType }) => expressType === DeliveryType.express)
  }

  protected override async load(ask: Ask) {
    try {
      this.confirm = await confirmShopOrder(this.goods)
    } catch (error) {
      // The user's unpaid order may hold the last items, or have emptied the cart.
      this.lookForUnpaidOf([this.goods, ...this.lines], true)
      throw error
    }
    this.lookForUnpaidOf(this.lines)
    if (this.needsAddress) this.loadDefaultAddress(ask).catch(reportError)
  }

  private lookForUnpaidOf(goods: { skuId: string | null }[], isUnique = false) {
    const things = goods.map(({ skuId }) => ({ skuId }))
    this.lookForUnpaid({ orderType: OrderType.goods, things, isUnique })
  }

  private async loadDefaultAddress(ask: Ask) {
    const address = await ask(fetchDefaultAddress)
    if (!this.hasPickedAddress) this.address = address
  }

  /** Clears the address if the user returns without choosing one. */
  async pickAddress() {
    this.address = (await chooseAddress()) ?? null
    this.hasPickedAddress = true
  }

  async pay() {
    if (this.needsAddress && !this.address) return showToast('请选择收货地址')
    const wishes = { remarks: this.remark, address: this.address }
    const purchase = goodsPurchase(this.goods, this.confirm, wishes)
    const order = await this.placeOrder(purchase, createShopOrder).catch((error) => {
      // An order may have emptied the cart even without a response.
      if (!(error instanceof ApiRefusal)) markGoodsCartChanged()
      throw error
    })
    markGoodsCartChanged()
    void openPlacedOrder(order, { inPlaceOf: this.page })
  }
}
