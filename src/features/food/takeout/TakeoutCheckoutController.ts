import {
  fetchAddressList,
  fetchDefaultAddress,
  fullAddress,
  ShippingAddress,
} from '@/features/account/addresses/shippingAddresses'
import { chooseAddress } from '@/features/account/routes'
import type { Ask } from '@/framework/controllers/BaseController'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { showSinglePicker } from '@/framework/overlays/showSinglePicker'
import { reportError } from '@/framework/reportError'
import { showToast } from '@/framework/overlays/toasts'
import { OrderType } from '@/features/orders/orderTypes'
import { CheckoutController } from '@/features/orders/placing/CheckoutController'
import { openPlacedOrder } from '@/features/orders/placing/placeOrder'
import { shell } from '@/platform/shell'
import { fetchUserInfo } from '@/session/userRequests'
import type { Cart } from '../cart/Cart'
import { cartOf } from '../cart/carts'
import {
  createFoodOrder,
  DeliveryMethod,
  fetchDeliveryTimes,
  fetchPickupPoints,
  takeoutPurchase,
  type DeliveryTimeGroup,
  type DeliveryTimeSlot,
  type PickupPoint,
} from '../orderRequests'
import { fetchTakeoutShop } from '../takeoutShop'
import { Mode, offeredModes } from './offeredModes'
import { slotText } from './slotText'
import TimeSlotSheet from './TimeSlotSheet.vue'

export class TakeoutCheckoutController extends CheckoutController {
  cart!: Cart
  mode: number = Mode.pickup
  isModeFixed = true
  timeGroups: DeliveryTimeGroup[] = []
  /** The chosen slot of each mode. */
  slots: (DeliveryTimeSlot | undefined)[] = []
  pickupPoints: PickupPoint[] = []
  pickupPoint: PickupPoint | undefined
  address: ShippingAddress | null = null
  nickName = ''
  phone = ''
  remark = ''
  private stopListening?: () => void

  get isDelivery() {
    return this.mode === Mode.delivery
  }

  get amount() {
    const { foodPrice, totalPrice } = this.cart.amounts
    return this.isDelivery ? totalPrice : foodPrice
  }

  get slotText() {
    return slotText(this.slots[this.mode], this.timeGroups)
  }

  override onInit() {
    this.cart = cartOf({ shopId: this.page.text('id'), isEatInShop: false })
    // The chosen time may have passed while the app was in the background.
    this.stopListening = shell.onLifecycle((state) => {
      if (state === 'resumed') void this.loadAndMarkCompleted()
    })
  }

  override onClose() {
    this.stopListening?.()
  }

  protected override async load(ask: Ask) {
    const { place } = this.cart
    this.loadContact().catch(reportError)
    this.loadAddress().catch(reportError)
    const [shop, points] = await Promise.all([
      fetchTakeoutShop(place),
      fetchPickupPoints(place.shopId),
      this.cart.read(),
    ])
    this.lookForUnpaid(this.wanted)
    const modes = offeredModes(shop.deliveryMethod)
    if (modes) this.timeGroups = await ask(() => fetchDeliveryTimes(place.shopId, modes.timesOf))
    this.slots = [Mode.pickup, Mode.delivery].map((mode) => this.stillOffered(this.slots[mode]))
    this.pickupPoints = points
    this.pickupPoint = points.find(({ id }) => id === this.pickupPoint?.id) ?? points[0]
    if (modes?.isFixed !== false) this.mode = modes?.mode ?? Mode.pickup
    this.isModeFixed = modes?.isFixed ?? true
  }

  private stillOffered(chosen: DeliveryTimeSlot | undefined) {
    const slots = this.timeGroups.flatMap(({ children }) => children)
    return slots.find(({ datetime }) => datetime === chosen?.datetime) ?? this.timeGroups[0]?.children[0]
  }

  private async loadContact() {
    const { mobile, nickName } = await fetchUserInfo()
    this.phone ||= mobile ?? ''
    this.nickName = nickName ?? ''
  }

  private async loadAddress() {
    const address = await fetchDefaultAddress()
    this.address ??= address
  }

  async pickAddress() {
    const chosen = await chooseAddress()
    if (chosen) this.address = chosen
    else await this.renewAddress()
  }

  /** The user may have edited or deleted the address on the address page. */
  private async renewAddress() {
    const { address } = this
    if (!address) return
    const addresses = await fetchAddressList()
    if (this.address === address) this.address = addresses.find(({ id }) => id === address.id) ?? null
  }

  async pickPickupPoint() {
    const names = this.pickupPoints.map(({ name }) => name ?? '')
    const chosen = await showSinglePicker(
      '选择自提地址',
      names,
      Math.max(0, this.pickupPoints.indexOf(this.pickupPoint!)),
    )
    if (chosen !== undefined) this.pickupPoint = this.pickupPoints[chosen]
  }

  async pickSlot() {
    const { mode, timeGroups: days } = this
    const title = this.isDelivery ? '选择送达时间' : '选择取餐时间'
    const slot = await showAppBottomSheet<DeliveryTimeSlot>(
      TimeSlotSheet,
      { title, days, chosen: this.slots[mode] },
      { bottomInset: false },
    )
    if (slot) this.slots[mode] = slot
  }

  /** The page only opens with a filled cart. If the cart is empty, an order has emptied it. */
  private get wanted() {
    const { lines, place } = this.cart
    const things = lines.length ? lines.map(({ foodId }) => ({ foodId })) : [{ shopId: place.shopId }]
    return { orderType: OrderType.takeout, things, isUnique: !lines.length }
  }

  private async explainEmptyCart() {
    if (!(await this.offerUnpaid(this.wanted))) showToast('请选择商品')
  }

  async createOrder() {
    const { address, isDelivery, phone, pickupPoint, remark } = this
    const { lines: items, place } = this.cart
    if (!items.length) return void this.explainEmptyCart().catch(reportError)
    if (isDelivery && !address?.id) return showToast('请选择收货地址')
    const date = this.slots[this.mode]?.datetime ?? null
    const body = {
      shopId: place.shopId,
      deliveryMethod: isDelivery ? DeliveryMethod.delivery : DeliveryMethod.pickup,
      items,
      remark,
      phone,
      ...(isDelivery
        ? { userAddressId: address!.id, deliveryDate: date }
        : { pickupDate: date, pickupId: pickupPoint?.id ?? null }),
    }
    const wishes = isDelivery
      ? { userAddress: fullAddress(address!), deliveryAddr: { phone }, deliveryDate: date }
      : { pickupAddrStr: pickupPoint?.name, pickUpDate: date }
    const order = await this.placeOrder(takeoutPurchase(body, wishes, this.amount ?? 0), async () => {
      const orderNo = await createFoodOrder(body)
      return { orderNo, isPay: orderNo ? true : null }
    })
    // The user may have returned to the menu, which shows the cart.
    this.cart.read(true).catch(() => {})
    void openPlacedOrder(order, { inPlaceOf: this.page })
  }
}
