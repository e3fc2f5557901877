import Big from 'big.js'
import { withTwoDecimals } from '@/data/amounts'
import type { PageQuery } from '@/data/paging'
import type { Ask } from '@/framework/controllers/BaseController'
import { markGoodsCartChanged, type Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showToast } from '@/framework/overlays/toasts'
import { openCheckOutOfCart } from '../routes'
import { finishSaves, readCart, withCurrentCount } from './cartCounts'
import { deleteShopCartItems, ShopCartShop, type ShopCartItem } from './cartRequests'

export class ShopCartController extends PagedListController<ShopCartShop> {
  protected readonly key = 'shopId'
  isEditing = false
  private ticked: (string | null)[] = []

  get lines() {
    return (this.items ?? []).flatMap(({ cartList }) => cartList)
  }

  get tickedLines() {
    return this.lines.filter(({ id }) => this.ticked.includes(id)).map(withCurrentCount)
  }

  get totalText() {
    const total = this.tickedLines.reduce(
      (sum, { price, count }) => sum.plus(new Big(price ?? 0).times(count ?? 0)),
      new Big(0),
    )
    return withTwoDecimals(total.toFixed())
  }

  areTicked(lines: ShopCartItem[]) {
    return lines.every(({ id }) => this.ticked.includes(id))
  }

  get areAllTicked() {
    return this.lines.length > 0 && this.areTicked(this.lines)
  }

  toggle(lines: ShopCartItem[]) {
    const ids = lines.map(({ id }) => id)
    const others = this.ticked.filter((id) => !ids.includes(id))
    this.ticked = this.areTicked(lines) ? others : [...others, ...ids]
  }

  protected override watches(): Marker[] {
    return ['goodsCart']
  }

  protected async fetchPage(_query: PageQuery, ask: Ask) {
    const before = this.ticked
    const cart = await readCart(ask)
    // Keeps only the lines that were ticked during the request.
    this.ticked = this.ticked.filter((id) => !before.includes(id))
    return cart
  }

  async deleteTicked() {
    if (!this.tickedLines.length) return showToast('请勾选需要删除的商品')
    if (!(await showConfirmDialog('确定删除当前商品？'))) return
    await finishSaves().catch(() => {})
    const ids = this.tickedLines.map(({ id }) => id ?? '')
    if (!ids.length) return
    await deleteShopCartItems(ids)
    this.drop(ids)
    markGoodsCartChanged()
  }

  private drop(ids: string[]) {
    const shops = (this.items ?? []).map((shop) =>
      ShopCartShop.make({ ...shop, cartList: shop.cartList.filter(({ id }) => !ids.includes(id ?? '')) }),
    )
    this.changeItems(shops.filter(({ cartList }) => cartList.length))
    if (!this.items?.length) this.isEditing = false
  }

  /** Waits for changed counts, so that the order contains what the page shows. */
  async checkOut() {
    if (!this.tickedLines.length) return showToast('请勾选需要结算的商品')
    await finishSaves()
    const ids = this.tickedLines.map(({ id }) => id ?? '')
    if (ids.length && this.page.isOnTop) void openCheckOutOfCart(ids)
  }
}
