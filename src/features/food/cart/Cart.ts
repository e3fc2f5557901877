import { computed, markRaw, shallowReactive, shallowRef } from 'vue'
import { fixFloatError } from '@/data/amounts'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import type { FoodPlace } from '../foodPlace'
import { FoodCart, FoodItem } from '../foodRecords'
import { addToFoodCart, CartOperation, clearFoodCart, fetchFoodCart } from './cartRequests'
import { LineChange } from './LineChange'

/** The WebSocket of a table, whose cart several people share. The calls return false if it isn't connected. */
interface LiveTable {
  askForCart(): boolean
  clearCart(): boolean
}

const keyOf = ({ foodId, spcItemId }: FoodItem) => [foodId, ...spcItemId.toSorted()].join()

const countIn = (lines: FoodItem[]) => lines.reduce((sum, { foodNumber }) => sum + foodNumber, 0)
const countOfLine = (lines: FoodItem[], key: string) => countIn(lines.filter((line) => keyOf(line) === key))

/** The server's cart with local changes. It outlives the pages, so that the last tap is still sent. */
export class Cart {
  connection: LiveTable | null = null

  private readonly serverCart = shallowRef<FoodCart | null>(null)
  private readonly changes = shallowReactive(new Map<string, LineChange>())
  private readonly shown = computed(() => this.withChanges())
  private reading: Promise<void> | null = null
  /** Number of changes sent, and how many of them the last loaded cart includes. */
  private sent = 0
  private included = 0
  private isClearing = false
  /** The former content of a cleared cart, until the server has sent the new one. */
  private cleared: FoodCart | null = null

  constructor(readonly place: FoodPlace) {
    markRaw(this)
  }

  /** Counts can't change before the first load, because requests contain the total count of a line. */
  get isKnown() {
    return this.serverCart.value !== null
  }

  get lines() {
    return this.shown.value
  }

  get total() {
    return countIn(this.lines)
  }

  get amounts() {
    const { foodPrice, freightPrice, totalPrice } = this.serverCart.value ?? FoodCart.make()
    return {
      foodPrice: fixFloatError(foodPrice),
      freightPrice: fixFloatError(freightPrice),
      totalPrice: fixFloatError(totalPrice),
    }
  }

  /** Whether the cart has changed since `amounts` were loaded. */
  get isAhead() {
    return this.changes.size > 0
  }

  private get isChanging() {
    return [...this.changes.values()].some(({ isUnfinished }) => isUnfinished)
  }

  countOf(foodId: string | null) {
    return countIn(this.lines.filter((line) => line.foodId === foodId))
  }

  countOfCategory(menuId: string | null) {
    return countIn(this.lines.filter((line) => line.menuId === menuId))
  }

  private withChanges() {
    const lines = this.serverCart.value?.foodItems ?? []
    const known = new Set(lines.map(keyOf))
    const changed = lines.map((line) => {
      const change = this.changes.get(keyOf(line))
      return change ? FoodItem.make({ ...line, menuId: change.item.menuId, foodNumber: change.count }) : line
    })
    const added = [...this.changes].flatMap(([key, { item, count }]) =>
      known.has(key) || !count ? [] : [FoodItem.make({ ...item, foodNumber: count })],
    )
    return [...changed, ...added]
  }

  lineOf(dish: FoodItem) {
    const line = this.lines.find(({ foodId }) => foodId === dish.foodId)
    return FoodItem.make({ ...dish, menuId: dish.menuId || line?.menuId, spcItemId: line?.spcItemId })
  }

  step(line: FoodItem, by: number) {
    if (this.isKnown && !this.isClearing) this.changeOf(line).step(by)
  }

  /** `before` is the cart that the user saw at the first attempt. */
  addOne(line: FoodItem, before = this.lines) {
    return this.changeOf(line).add(line, countOfLine(before, keyOf(line)) + 1)
  }

  private changeOf(item: FoodItem) {
    const key = keyOf(item)
    const change =
      this.changes.get(key) ?? new LineChange(item, countOfLine(this.lines, key), this.send, this.readBack)
    change.item = item
    this.changes.set(key, change)
    return change
  }

  /**
   * After a lost response, the change has arrived if the server's line has the expected `count`. Setting a count is
   * repeatable instead, except at a table, where it could undo another diner's change.
   */
  private readonly send = (item: FoodItem, op: 0 | 1, count: number) => {
    this.sent++
    const isRepeatable = op === CartOperation.set && !this.place.isEatInShop
    const send = () => addToFoodCart(this.place, item, op, isRepeatable)
    if (isRepeatable) return send()
    const key = keyOf(item)
    return sendUnlessThere<unknown>(['in the cart', this.place, key, count], {
      send,
      find: async () => countOfLine((await fetchFoodCart(this.place, true)).foodItems, key) === count,
      inBackground: true,
    })
  }

  /** Updates the amounts, which only the server calculates. */
  private readonly readBack = () => {
    if (this.included === this.sent || this.isChanging || this.isClearing) return
    if (this.connection?.askForCart()) this.included = this.sent
    else void this.read(true).catch(() => {})
  }

  async finishChanges() {
    const ended = await Promise.allSettled([...this.changes.values()].map((change) => change.finish()))
    const refused = ended.find(({ status }) => status === 'rejected')
    if (refused) throw (refused as PromiseRejectedResult).reason
  }

  read(quiet = false) {
    return (this.reading ??= this.readNewest(quiet).finally(() => (this.reading = null)))
  }

  private async readNewest(quiet: boolean) {
    for (;;) {
      await this.finishChanges().catch(() => {})
      const { sent } = this
      const before = this.serverCart.value
      const cart = await fetchFoodCart(this.place, quiet)
      // The response may be older than a change or a cart that came in the meantime.
      if (sent !== this.sent) continue
      this.included = sent
      return before === this.serverCart.value ? this.update(cart) : undefined
    }
  }

  /** Adds pending changes to the server's cart, so that two people's additions both count. */
  update(cart: FoodCart) {
    this.serverCart.value = cart
    this.cleared = null
    for (const [key, change] of this.changes) {
      if (change.isUnfinished) change.rebase(countOfLine(cart.foodItems, key))
      else this.changes.delete(key)
    }
  }

  async isReadyToOrder() {
    // A failed background read doesn't matter here.
    await this.reading?.catch(() => {})
    if (this.isChanging || this.included !== this.sent || !this.isKnown) {
      await this.finishChanges()
      await this.read()
    }
    return this.total > 0
  }

  async clear() {
    this.isClearing = true
    try {
      await this.drop()
      const isSent = this.connection?.clearCart()
      if (!isSent) await clearFoodCart(this.place)
      const former = this.serverCart.value
      this.update(FoodCart.make())
      if (isSent) this.cleared = former
      if (!isSent) await this.read(true).catch(() => {})
    } finally {
      this.isClearing = false
    }
  }

  restoreCleared() {
    if (this.cleared) this.update(this.cleared)
  }

  async drop() {
    await Promise.all([...this.changes.values()].map((change) => change.drop()))
  }
}
