import { onMounted, onUnmounted, type Ref } from 'vue'
import { closeKeyboard } from '../forms/closeKeyboard'

interface Pull {
  /** How far the content moves in relation to the finger. */
  ratio?: number
  /** In pixels. */
  onPull(distance: number): void
  onRelease(): void
}

interface Point {
  clientX: number
  clientY: number
}

/** Detects pulls past the top of a scrolling element. Also lets the mouse scroll it by dragging. */
export function usePull(scroller: Ref<HTMLElement | null>, { ratio = 0.6, onPull, onRelease }: Pull) {
  let start: Point | null = null
  let isPulling = false

  /** A pull can only start while the element and all scrolling elements within it are at their top. */
  function begin(point: Point, event: Event) {
    const path = event.composedPath()
    const within = path.slice(0, path.indexOf(scroller.value!) + 1) as Element[]
    start = within.every(({ scrollTop }) => !(scrollTop > 0)) ? point : null
  }
  /** Returns whether the move is a pull, which depends on its first direction. */
  function move({ clientX, clientY }: Point) {
    if (!start) return false
    const distance = clientY - start.clientY
    isPulling ||= distance > Math.abs(clientX - start.clientX)
    if (isPulling) onPull(Math.max(0, distance * ratio))
    else start = null
    return isPulling
  }
  function end() {
    start = null
    if (isPulling) onRelease()
    isPulling = false
  }

  const touchStart = (event: TouchEvent) => begin(event.touches[0], event)
  const touchMove = (event: TouchEvent) => {
    closeKeyboard()
    if (move(event.touches[0]) && event.cancelable) event.preventDefault()
  }

  let mouse: Point | null = null
  let isDragged = false
  const mouseDown = (event: MouseEvent) => {
    if (event.button !== 0) return
    mouse = event
    isDragged = false
    begin(event, event)
  }
  const mouseMove = (event: MouseEvent) => {
    if (!mouse) return
    if (!event.buttons) return mouseUp()
    const distance = event.clientY - mouse.clientY
    if (!isDragged && Math.abs(distance) < 5) return
    isDragged = true
    if (!move(event)) scroller.value!.scrollTop -= distance
    mouse = event
  }
  const mouseUp = () => {
    mouse = null
    end()
  }
  const ignoreClickAfterDrag = (event: MouseEvent) => {
    if (isDragged) event.stopPropagation()
    isDragged = false
  }

  onMounted(() => {
    const element = scroller.value!
    element.addEventListener('touchstart', touchStart, { passive: true })
    element.addEventListener('touchmove', touchMove, { passive: false })
    element.addEventListener('touchend', end)
    element.addEventListener('touchcancel', end)
    element.addEventListener('mousedown', mouseDown)
    element.addEventListener('click', ignoreClickAfterDrag, { capture: true })
    window.addEventListener('mousemove', mouseMove)
    window.addEventListener('mouseup', mouseUp)
  })
  onUnmounted(() => {
    window.removeEventListener('mousemove', mouseMove)
    window.removeEventListener('mouseup', mouseUp)
  })
}
