import { ref } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { reportError } from '@/framework/reportError'
import { FoodItem } from '../foodRecords'
import { CartOperation } from './cartRequests'

/** `count` is what the line has afterwards. */
type Send = (item: FoodItem, op: 0 | 1, count: number) => Promise<unknown>

/**
 * A line of a cart whose count the user is changing. The count shows at once; the newest goes to the server when the
 * taps have stopped, after all that was sent before it. What the server refuses is taken back.
 */
export class LineChange {
  private readonly onScreen = ref(0)
  /** What the server has, as far as is known. */
  private accepted: number
  private readonly debouncer = new Debouncer(300)
  private queue: Promise<unknown> = Promise.resolve()
  private queued = 0
  private isDropped = false

  constructor(
    /** What goes out with the count. */
    public item: FoodItem,
    count: number,
    private readonly send: Send,
    /** Nothing is on its way any more. */
    private readonly onEnd: () => void,
  ) {
    this.accepted = this.onScreen.value = count
  }

  get count() {
    return this.onScreen.value
  }

  get isUnfinished() {
    return this.queued > 0 || this.count !== this.accepted
  }

  step(by: number) {
    this.onScreen.value = Math.max(0, this.count + by)
    this.debouncer.run(() => void this.finish().catch(reportError))
  }

  /** Ends once the server has the count on the screen. */
  finish() {
    this.debouncer.cancel()
    return this.enqueue(async () => {
      const { count } = this
      if (count === this.accepted || this.isDropped) return
      try {
        await this.send(FoodItem.make({ ...this.item, foodNumber: count }), CartOperation.set, count)
        this.accepted = count
      } catch (error) {
        // After a newer tap the newer count may still be taken.
        if (this.count === count) this.onScreen.value = this.accepted
        throw error
      }
    })
  }

  /** Adds one unit, which makes `count` and shows once the server has it. */
  async add(item: FoodItem, count: number) {
    await this.finish()
    await this.enqueue(async () => {
      await this.send(FoodItem.make({ ...item, foodNumber: 1 }), CartOperation.add, count)
      this.accepted++
      this.onScreen.value++
    })
  }

  private enqueue(work: () => Promise<void>) {
    this.queued++
    const done = this.queue.then(work).finally(() => {
      if (!--this.queued) this.onEnd()
    })
    this.queue = done.catch(() => {})
    return done
  }

  /** Others have changed the line too: what isn't on its way yet comes on top of that. */
  rebase(count: number) {
    if (this.queued) return
    this.onScreen.value = Math.max(0, this.count + count - this.accepted)
    this.accepted = count
  }

  /** What isn't on its way yet never goes out. Ends when the rest has ended. */
  async drop() {
    this.debouncer.cancel()
    this.isDropped = true
    await this.queue
    this.onScreen.value = this.accepted
    this.isDropped = false
  }
}
