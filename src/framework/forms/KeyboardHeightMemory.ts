import { KeyValueStore } from '@/data/keyValueStore'
import { onKeyboardHeight } from '@/platform/keyboard'

const key = 'keyboard_max_height'
/** What is lower can't be a whole keyboard that has come to rest. */
const lowest = 250

/** Remembers how high the keyboard stands when it is open, also over a restart. */
export class KeyboardHeightMemory {
  static readonly instance = new KeyboardHeightMemory()

  max = 0
  private state: 'open' | 'closed' | 'moving' = 'moving'
  private height = -1
  private isOpening = false
  /** Since the keyboard last came to rest. */
  private changes = 0

  load() {
    this.max ||= Number(KeyValueStore.getJson(key)) || 0
  }

  private save() {
    void KeyValueStore.setJson(key, this.max)
  }

  measure(height: number) {
    this.changes++
    this.height = height
    if (this.changes === 1) setTimeout(() => this.takeSingleStep(height), 50)
    this.max = Math.max(this.max, height)

    const before = this.state
    if (!height && this.max) this.state = 'closed'
    else this.state = height === this.max ? 'open' : 'moving'
    if (this.state === 'moving') {
      if (before !== 'moving') this.isOpening = before === 'closed'
      if (this.isOpening && height > lowest) setTimeout(() => this.takeRest(height), 100)
    } else if (this.state !== before && this.max) {
      this.changes = 0
      if (!height) this.save()
    }
  }

  /** It has opened at once, perhaps lower than ever before. */
  private takeSingleStep(height: number) {
    if (!height || this.changes >= 3 || this.height !== height) return
    this.max = height
    this.changes = 0
    this.save()
  }

  /** It has stopped on its way up: that is all of it. */
  private takeRest(height: number) {
    if (this.height !== height || this.state !== 'moving') return
    this.max = height
    this.state = 'open'
  }
}

/** Hears of the keyboard's height like `onKeyboardHeight`, and lets the app remember it. */
export function watchKeyboardHeight(handler: (height: number) => void) {
  const memory = KeyboardHeightMemory.instance
  memory.load()
  return onKeyboardHeight((height) => {
    memory.measure(height)
    handler(height)
  })
}
