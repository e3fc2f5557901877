/*
 * Holds the state of a product page: the product, its variants, one value per attribute, the
 * quantity and the delivery type. Loading fills the product and variants first and then restores
 * or proposes a selection. Every later choice replaces one value and passes through
 * applySelection, which looks up the matching variant and fits the quantity to its stock. The spec
 * sheet gets this controller as its detail, and a purchase that it resolves with goes on to the
 * checkout.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { showAppBottomSheet } from '@/framework/overlays/showAppBottomSheet'
import { showToast } from '@/framework/overlays/toasts'
import { DeliveryType } from '@/shared/deliveryTypes'
import { fetchShopProduct, fetchShopSkus, ShopProduct, ShopSku, type ShopAttributeValue } from '../products'
import { openCheckOutOf, type Purchase } from '../routes'
import { initialValues, skuOf } from './skuValues'
import ShopSpecSheet, { type SpecSheetMode } from './ShopSpecSheet.vue'

export class ShopProductDetailController extends BaseController {
  product = ShopProduct.make()
  skus: ShopSku[] = []
  values: ShopAttributeValue[] = []
  /** The last selected variant that exists. Its price, stock and picture are shown. */
  selectedSku = ShopSku.make()
  quantity = 1
  deliveryType: DeliveryType | null = null

  get pictures() {
    return this.product.showImg?.split(',').filter(Boolean) ?? []
  }

  get deliveryTypes() {
    const { enablePickup, enableExpress } = this.product
    const { pickup, express } = DeliveryType
    // Compares with false instead of testing truthiness, so that a delivery type with the value 0
    // would be kept.
    return [enablePickup === 1 && pickup, enableExpress === 1 && express].filter((type) => type !== false)
  }

  /**
   * An attribute without values adds nothing to the values, so the lengths differ and the choice
   * stays incomplete. A product without attributes doesn't count as chosen either.
   */
  private get isChosen() {
    return this.values.length > 0 && this.values.length === this.product.attributeList.length
  }

  get selectedSpecText() {
    return this.isChosen ? `已选： ${this.values.map(({ valueName }) => valueName).join(' + ')}` : ''
  }

  /** Orders and refunds change the stock. */
  protected override watches(): Marker[] {
    return ['reviews', 'paidPages', 'paidLists', 'absence']
  }

  /** Keeps the selection after a sign-in. */
  protected override async load() {
    const id = this.page.text('id')
    const [product, skus] = await Promise.all([fetchShopProduct(id), fetchShopSkus(id)])
    Object.assign(this, { product, skus })
    this.preselectSku()
    // A type chosen before a reload wins over the one in the page's arguments. An empty argument
    // becomes NaN, because Number('') is 0 and could match a type. NaN matches nothing, which
    // leads to the first offered type, or to null if none is offered.
    const asked = this.deliveryType ?? Number(this.page.text('expressType') || NaN)
    this.deliveryType =
      this.deliveryTypes.find((type) => type === Math.trunc(asked)) ?? this.deliveryTypes[0] ?? null
  }

  private preselectSku() {
    // Must be read before the values are replaced below. A complete earlier choice takes
    // precedence over the variant named in the page's arguments.
    const known = this.isChosen && { sku: skuOf(this.values) }
    const asked = this.skus.find(({ id }) => id === this.page.text('skuId'))
    this.values = initialValues(this.product.attributeList, known || asked)
    this.applySelection()
  }

  private get chosenSku() {
    return this.isChosen ? this.skus.find(({ sku }) => sku === skuOf(this.values)) : undefined
  }

  choose(attributeIndex: number, value: ShopAttributeValue) {
    this.values = this.values.with(attributeIndex, value)
    this.applySelection()
  }

  private applySelection() {
    // Keeps the former variant on display if no variant has the chosen values.
    this.selectedSku = this.chosenSku ?? this.selectedSku
    // With a stock of 3, a quantity of 5 becomes 3. A stock of 0 still leaves 1, and an unknown
    // stock sets no upper limit.
    this.quantity = Math.max(1, Math.min(this.quantity, this.selectedSku.stock ?? Infinity))
  }

  async openSpecSheet(mode: SpecSheetMode) {
    if (!this.product.id || !this.isChosen) return showToast('商品准备中，请稍后再试')
    const props = { detail: this, mode }
    const purchase = await showAppBottomSheet<Purchase>(ShopSpecSheet, props, { bottomInset: false })
    // The page may have been closed while the sheet was awaited.
    if (purchase && this.page.isOpen) void openCheckOutOf(purchase)
  }

  takePurchase(): Purchase | null {
    // Uses chosenSku, because selectedSku may still be an earlier variant that doesn't match the
    // values.
    const { chosenSku: sku, quantity: count, deliveryType } = this
    if (sku) return { productId: sku.productId, skuId: sku.id, count, expressType: deliveryType ?? -1 }
    showToast('该规格暂不可售，请重新选择')
    return null
  }
}
