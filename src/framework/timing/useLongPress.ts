import { reportFailedAction } from '../reportError'

const minDuration = 450
const maxMovement = 8

/** Use it as `v-on="useLongPress(() => …)"`. The right mouse button counts as a long press. */
export function useLongPress(action: (pressed: Element) => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  let pressed: Element
  let isLong = false

  const end = () => clearTimeout(timer)
  /** Reports errors itself, because a timer calls it. */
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
      if (button === 0) timer = setTimeout(() => void act(), minDuration)
    },
    pointermove: ({ clientX, clientY }: PointerEvent) =>
      Math.hypot(clientX - start.x, clientY - start.y) > maxMovement && end(),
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
