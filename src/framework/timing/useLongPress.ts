import { reportFailedAction } from '../reportError'

const longEnough = 450
const stillness = 8

/**
 * Listeners for an element that a finger can stay on: `v-on="useLongPress(() => …)"`. The tap that ends a long press
 * does nothing; the right mouse button does the same as a long press.
 */
export function useLongPress(action: (pressed: Element) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  let pressed: Element
  let isLong = false

  const end = () => clearTimeout(timer)
  /** Often called by the timer, where nobody else hears of a failure. */
  async function act() {
    end()
    isLong = true
    try {
      await action(pressed)
    } catch (error) {
      reportFailedAction(error)
    }
  }
  return {
    pointerdown({ clientX: x, clientY: y, button, target }: PointerEvent) {
      isLong = false
      pressed = target as Element
      start = { x, y }
      end()
      if (button === 0) timer = setTimeout(() => void act(), longEnough)
    },
    pointermove: ({ clientX, clientY }: PointerEvent) =>
      Math.hypot(clientX - start.x, clientY - start.y) > stillness && end(),
    pointerup: end,
    pointercancel: end,
    contextmenu(event: Event) {
      event.preventDefault()
      if (!isLong) void act()
    },
    clickCapture(event: Event) {
      if (isLong) event.stopPropagation()
      isLong = false
    },
  }
}
