import { markRaw } from 'vue'
import { throttleTap } from '@/framework/timing/throttleTap'
import { wait } from '@/framework/timing/wait'
import type { FoodItem } from '../foodRecords'
import { FoodMenuController } from '../menu/FoodMenuController'
import { openTableOrder } from '../routes'
import { placeOfTable } from './placeOfTable'
import { forgetSubmission } from './submission'
import { TableConnection } from './TableConnection'

/** The menu at a table, where everybody shares one cart. */
export class DineInMenuController extends FoodMenuController {
  private connection: TableConnection | null = null
  /** Resolves once the last tap has changed the cart. */
  private lastStep = Promise.resolve()
  private clearings = 0

  protected findPlace() {
    return placeOfTable(this.page)
  }

  override onInit() {
    super.onInit()
    forgetSubmission()
  }

  protected override async load() {
    await super.load()
    this.connection ??= markRaw(new TableConnection(this.cart))
  }

  /** The `TableConnection` loads the cart. */
  protected async readCart() {}

  /** Counts a burst of taps once, so that the others at the table can follow. */
  override step(line: FoodItem, by: number) {
    const interval = by > 0 ? 500 : 300
    const { clearings } = this
    throttleTap(() => clearings === this.clearings && super.step(line, by), interval)
    this.lastStep = wait(interval)
  }

  /** Also discards a tap that hasn't changed the cart yet. */
  override clearCart() {
    this.clearings++
    return super.clearCart()
  }

  override async openCheckout() {
    await this.lastStep
    return super.openCheckout()
  }

  openTableOrder() {
    return openTableOrder(this.cart.place.shopId, { inPlaceOf: this.page })
  }

  override onPageVisibleAgain() {
    this.connection?.comeBack()
  }

  override onClose() {
    this.connection?.close()
  }
}
