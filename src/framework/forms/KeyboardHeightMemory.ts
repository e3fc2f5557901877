import { KeyValueStore } from '@/data/keyValueStore'
import { onKeyboardHeight } from '@/platform/keyboard'

const key = 'keyboard_max_height'
/** In pixels. Lower keyboards are still opening. */
const minHeight = 250

export class KeyboardHeightMemory {
  static readonly instance = new KeyboardHeightMemory()

  max = 0
  private state: 'open' | 'closed' | 'moving' = 'moving'
  private height = -1
  private isOpening = false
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
      if (this.isOpening && height > minHeight) setTimeout(() => this.takeRest(height), 100)
    } else if (this.state !== before && this.max) {
      this.changes = 0
      if (!height) this.save()
    }
  }

  /** For a keyboard that opens without an animation. It may be lower than before. */
  private takeSingleStep(height: number) {
    if (!height || this.changes >= 3 || this.height !== height) return
    this.max = height
    this.changes = 0
    this.save()
  }

  /** For a keyboard that has stopped at a lower height than before. */
  private takeRest(height: number) {
    if (this.height !== height || this.state !== 'moving') return
    this.max = height
    this.state = 'open'
  }
}

export function watchKeyboardHeight(handler: (height: number) => void) {
  const memory = KeyboardHeightMemory.instance
  memory.load()
  return onKeyboardHeight((height) => {
    memory.measure(height)
    handler(height)
  })
}
