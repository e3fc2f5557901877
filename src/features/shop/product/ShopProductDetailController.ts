import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { showToast } from '@/framework/overlays/toasts'
import { DeliveryType } from '@/shared/deliveryTypes'
import { fetchShopProduct, fetchShopSkus, ShopProduct, ShopSku, type ShopAttributeValue } from '../products'
import { openCheckOutOf, type Purchase } from '../routes'
import { firstValues, keyOf } from './chosenKind'
import ShopSpecSheet, { type SpecSheetMode } from './ShopSpecSheet.vue'

/** A product, and what the buyer chooses of it. */
export class ShopProductDetailController extends BaseController {
  product = ShopProduct.make()
  skus: ShopSku[] = []
  /** One of each attribute. */
  values: ShopAttributeValue[] = []
  /** The kind whose price, stock and picture show: the last one that was chosen and exists. */
  selectedSku = ShopSku.make()
  quantity = 1
  deliveryType: DeliveryType | null = null

  get pictures() {
    return this.product.showImg?.split(',').filter(Boolean) ?? []
  }

  get deliveryTypes() {
    const { enablePickup, enableExpress } = this.product
    const { pickup, express } = DeliveryType
    return [enablePickup === 1 && pickup, enableExpress === 1 && express].filter((type) => type !== false)
  }

  /** Whether there is a value of each attribute. */
  private get isChosen() {
    return this.values.length > 0 && this.values.length === this.product.attributeList.length
  }

  get selectedSpecText() {
    return this.isChosen ? `已选： ${this.values.map(({ valueName }) => valueName).join(' + ')}` : ''
  }

  /** It tells how many reviews there are. */
  protected override watches(): Marker[] {
    return ['reviews']
  }

  /** May run again after a sign-in, which changes nothing of what was chosen. */
  protected override async load() {
    const id = this.page.text('id')
    const [product, skus] = await Promise.all([fetchShopProduct(id), fetchShopSkus(id)])
    Object.assign(this, { product, skus })
    this.preselectSku()
    const asked = this.deliveryType ?? Number(this.page.text('expressType') || NaN)
    this.deliveryType =
      this.deliveryTypes.find((type) => type === Math.trunc(asked)) ?? this.deliveryTypes[0] ?? null
  }

  private preselectSku() {
    const known = this.isChosen && { sku: keyOf(this.values) }
    const asked = this.skus.find(({ id }) => id === this.page.text('skuId'))
    this.values = firstValues(this.product.attributeList, known || asked)
    this.applySelection()
  }

  /** The kind that has exactly the chosen values. Not every combination is made. */
  private get chosenSku() {
    return this.isChosen ? this.skus.find(({ sku }) => sku === keyOf(this.values)) : undefined
  }

  /** A value of the attribute that stands at the given place. */
  choose(attribute: number, value: ShopAttributeValue) {
    this.values = this.values.with(attribute, value)
    this.applySelection()
  }

  private applySelection() {
    this.selectedSku = this.chosenSku ?? this.selectedSku
    this.quantity = Math.max(1, Math.min(this.quantity, this.selectedSku.stock ?? Infinity))
  }

  async openSpecSheet(mode: SpecSheetMode) {
    if (!this.product.id || !this.isChosen) return showToast('商品准备中，请稍后再试')
    const props = { detail: this, mode }
    const purchase = await showAppBottomSheet<Purchase>(ShopSpecSheet, props, { bottomInset: false })
    if (purchase && this.page.isOpen) void openCheckOutOf(purchase)
  }

  /** What would be bought now: nothing, with a word to the buyer, while the chosen values have no kind of their own. */
  takePurchase(): Purchase | null {
    const { chosenSku: sku, quantity: count, deliveryType } = this
    if (sku) return { productId: sku.productId, skuId: sku.id, count, expressType: deliveryType ?? -1 }
    showToast('该规格暂不可售，请重新选择')
    return null
  }
}
