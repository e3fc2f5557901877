import { onMounted, onUnmounted, type Ref } from 'vue'

interface Pull {
  /** How far the list has been pulled past its top. */
  onPull(distance: number): void
  onRelease(): void
}

/** The list gives way less than the finger moves. */
const resistance = 0.6

/**
 * Watches a scrolling element for a pull past its top, by finger or mouse. The mouse also moves the list, as a
 * finger does.
 */
export function usePull(scroller: Ref<HTMLElement | null>, { onPull, onRelease }: Pull) {
  let startedAt: number | null = null
  let pulling = false

  const start = (y: number) => {
    startedAt = scroller.value!.scrollTop <= 0 ? y : null
  }
  /** Whether the move was a pull. */
  const move = (y: number) => {
    if (startedAt === null) return false
    const distance = y - startedAt
    if (!pulling && distance <= 0) {
      startedAt = null
      return false
    }
    pulling = true
    onPull(Math.max(0, distance * resistance))
    return true
  }
  const end = () => {
    startedAt = null
    if (pulling) onRelease()
    pulling = false
  }

  const touchStart = ({ touches }: TouchEvent) => start(touches[0].clientY)
  const touchMove = (event: TouchEvent) => {
    if (move(event.touches[0].clientY) && event.cancelable) event.preventDefault()
  }

  let mouseY: number | null = null
  let dragged = false
  const mouseDown = ({ button, clientY }: MouseEvent) => {
    if (button !== 0) return
    mouseY = clientY
    dragged = false
    start(clientY)
  }
  const mouseMove = ({ clientY }: MouseEvent) => {
    if (mouseY === null) return
    if (!dragged && Math.abs(clientY - mouseY) < 5) return
    dragged = true
    if (!move(clientY)) scroller.value!.scrollTop -= clientY - mouseY
    mouseY = clientY
  }
  const mouseUp = () => {
    mouseY = null
    end()
  }
  /** A drag that ends over a button is no tap. */
  const click = (event: MouseEvent) => {
    if (dragged) event.stopPropagation()
    dragged = false
  }

  onMounted(() => {
    const element = scroller.value!
    element.addEventListener('touchstart', touchStart, { passive: true })
    element.addEventListener('touchmove', touchMove, { passive: false })
    element.addEventListener('touchend', end)
    element.addEventListener('touchcancel', end)
    element.addEventListener('mousedown', mouseDown)
    element.addEventListener('click', click, { capture: true })
    window.addEventListener('mousemove', mouseMove)
    window.addEventListener('mouseup', mouseUp)
  })
  onUnmounted(() => {
    window.removeEventListener('mousemove', mouseMove)
    window.removeEventListener('mouseup', mouseUp)
  })
}
