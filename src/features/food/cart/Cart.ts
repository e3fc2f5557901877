import { computed, markRaw, shallowReactive, shallowRef } from 'vue'
import { tidy } from '@/data/amounts'
import { sendUnlessThere } from '@/framework/sendUnlessThere'
import type { FoodPlace } from '../foodPlace'
import { FoodCart, FoodItem } from '../foodRecords'
import { addToFoodCart, clearFoodCart, fetchFoodCart } from './cartRequests'
import { LineChange } from './LineChange'

/** The live connection of a table, whose cart several people fill. Each call tells whether the connection stands. */
interface LiveTable {
  askForCart(): boolean
  clearCart(): boolean
}

/** What makes a line: the dish with its chosen options. */
const keyOf = ({ foodId, spcItemId }: FoodItem) => [foodId, ...spcItemId.toSorted()].join()

const countIn = (lines: FoodItem[]) => lines.reduce((sum, { foodNumber }) => sum + foodNumber, 0)
const countOfLine = (lines: FoodItem[], key: string) => countIn(lines.filter((line) => keyOf(line) === key))

/**
 * What the user has chosen in a shop, or everybody at a table. All pages show this one object: what the server has
 * told, with the changes on top that it doesn't have yet. It lives outside the pages, so that the last tap arrives
 * whatever opens or closes meanwhile.
 */
export class Cart {
  connection: LiveTable | null = null

  private readonly told = shallowRef<FoodCart | null>(null)
  private readonly changes = shallowReactive(new Map<string, LineChange>())
  private readonly shown = computed(() => this.withChanges())
  private reading: Promise<void> | null = null
  /** How many changes have gone out, and how many the last answer knows of. */
  private sent = 0
  private answered = 0
  private isClearing = false
  /** What was in the cart before it was cleared, until the server tells what is in it now. */
  private cleared: FoodCart | null = null

  constructor(readonly place: FoodPlace) {
    markRaw(this)
  }

  /** Before that no count can change: what goes out is the whole count of a line. */
  get isKnown() {
    return this.told.value !== null
  }

  get lines() {
    return this.shown.value
  }

  get total() {
    return countIn(this.lines)
  }

  /** As of the last answer. */
  get amounts() {
    const { foodPrice, freightPrice, totalPrice } = this.told.value ?? FoodCart.make()
    return { foodPrice: tidy(foodPrice), freightPrice: tidy(freightPrice), totalPrice: tidy(totalPrice) }
  }

  /** Whether the amounts are those of a cart that has changed since. */
  get isAhead() {
    return this.changes.size > 0
  }

  private get isChanging() {
    return [...this.changes.values()].some(({ isUnfinished }) => isUnfinished)
  }

  /** Of a dish with whatever options. */
  countOf(foodId: string | null) {
    return countIn(this.lines.filter((line) => line.foodId === foodId))
  }

  countOfCategory(menuId: string | null) {
    return countIn(this.lines.filter((line) => line.menuId === menuId))
  }

  private withChanges() {
    const lines = this.told.value?.foodItems ?? []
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

  /** The line of a dish without options, or a new one. */
  lineOf(dish: FoodItem) {
    const line = this.lines.find(({ foodId }) => foodId === dish.foodId)
    return FoodItem.make({ ...dish, menuId: dish.menuId || line?.menuId, spcItemId: line?.spcItemId })
  }

  /** Shows at once how many there are of a line, and sends it when the taps have stopped. */
  step(line: FoodItem, by: number) {
    if (this.isKnown && !this.isClearing) this.changeOf(line).step(by)
  }

  /**
   * Adds one of a dish with its chosen options, which shows once the server has taken it. `before` is the cart as the
   * user saw it at the first try.
   */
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

  /** Without a response the cart is read again: the change has arrived when the line has the expected `count`. */
  private readonly send = (item: FoodItem, op: 0 | 1, count: number) => {
    this.sent++
    const key = keyOf(item)
    return sendUnlessThere<unknown>(['in the cart', this.place, key, count], {
      send: () => addToFoodCart(this.place, item, op),
      find: async () => countOfLine((await fetchFoodCart(this.place, true)).foodItems, key) === count,
    })
  }

  /** The amounts are the server's. */
  private readonly readBack = () => {
    if (this.answered === this.sent || this.isChanging || this.isClearing) return
    if (this.connection?.askForCart()) this.answered = this.sent
    else void this.read(true).catch(() => {})
  }

  /** Sends at once what still waits for more taps. Ends when the server has everything, or has refused something. */
  async finishChanges() {
    const ended = await Promise.allSettled([...this.changes.values()].map((change) => change.finish()))
    const refused = ended.find(({ status }) => status === 'rejected')
    if (refused) throw (refused as PromiseRejectedResult).reason
  }

  /** Asks the server what is in the cart, once it has all that was changed here. */
  read(quiet = false) {
    return (this.reading ??= this.readNewest(quiet).finally(() => (this.reading = null)))
  }

  private async readNewest(quiet: boolean) {
    for (;;) {
      await this.finishChanges().catch(() => {})
      const { sent } = this
      const cart = await fetchFoodCart(this.place, quiet)
      if (sent !== this.sent) continue
      this.answered = sent
      return this.take(cart)
    }
  }

  /** What the server tells. A change that it doesn't have yet comes on top, so that one's own plus and another's make two. */
  take(cart: FoodCart) {
    this.told.value = cart
    this.cleared = null
    for (const [key, change] of this.changes) {
      if (change.isUnfinished) change.rebase(countOfLine(cart.foodItems, key))
      else this.changes.delete(key)
    }
  }

  /** Whether there is anything to order, once the server has all that the screen shows. */
  async isReadyToOrder() {
    // One that nobody waits for says nothing when it fails.
    await this.reading?.catch(() => {})
    if (this.isChanging || this.answered !== this.sent || !this.isKnown) {
      await this.finishChanges()
      await this.read()
    }
    return this.total > 0
  }

  async clear() {
    this.isClearing = true
    try {
      await this.drop()
      const isTold = this.connection?.clearCart()
      if (!isTold) await clearFoodCart(this.place)
      const former = this.told.value
      this.take(FoodCart.make())
      if (isTold) this.cleared = former
      if (!isTold) await this.read(true).catch(() => {})
    } finally {
      this.isClearing = false
    }
  }

  /** Nobody knows whether the server has heard of it. */
  takeBackClearing() {
    if (this.cleared) this.take(this.cleared)
  }

  /** What isn't on its way yet never goes out. */
  async drop() {
    await Promise.all([...this.changes.values()].map((change) => change.drop()))
  }
}
