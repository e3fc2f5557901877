import { ref } from 'vue'
import { Debouncer } from '@/framework/timing/Debouncer'
import { reportError } from '@/framework/reportError'
import { FoodItem } from '../foodRecords'
import { CartOperation } from './cartRequests'

/** `count` is the expected count of the line afterwards. */
type Send = (item: FoodItem, op: 0 | 1, count: number) => Promise<unknown>

/** Shows the user's count at once, and sends it when the taps have stopped, one request at a time. */
export class LineChange {
  private readonly onScreen = ref(0)
  private accepted: number
  private readonly debouncer = new Debouncer(300)
  private queue: Promise<unknown> = Promise.resolve()
  private queued = 0
  private isDropped = false

  constructor(
    public item: FoodItem,
    count: number,
    private readonly send: Send,
    /** Called when no request is in progress any more. */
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

  finish() {
    this.debouncer.cancel()
    return this.enqueue(async () => {
      const { count } = this
      if (count === this.accepted || this.isDropped) return
      try {
        await this.send(FoodItem.make({ ...this.item, foodNumber: count }), CartOperation.set, count)
        this.accepted = count
      } catch (error) {
        // The server may still accept the count of a newer tap.
        if (this.count === count) this.onScreen.value = this.accepted
        throw error
      }
    })
  }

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

  /** Adds the unsent change to the server's new `count`, which others may have changed. */
  rebase(count: number) {
    if (this.queued) return
    this.onScreen.value = Math.max(0, this.count + count - this.accepted)
    this.accepted = count
  }

  async drop() {
    this.debouncer.cancel()
    this.isDropped = true
    await this.queue
    this.onScreen.value = this.accepted
    this.isDropped = false
  }
}
