import { computed, onMounted, onUnmounted, ref, type Ref } from 'vue'

const largest = 2.5
/** A smaller scale counts as accidental, and returns to 1. */
const smallest = 1.15
/** Growth within one gesture that triggers `onSpread`. */
const spreadLimit = 1.5

interface ZoomOptions {
  isAllowed: () => boolean
  onSpread: () => void
}

/** Zooms with two fingers or a touchpad, and pans with one finger. Returns the style of the content. */
export function useZoom(area: Ref<HTMLElement | null>, { isAllowed, onSpread }: ZoomOptions) {
  const scale = ref(1)
  const offset = ref({ x: 0, y: 0 })

  /** Keeps the content from leaving a gap at the edges. */
  function moveBy(x: number, y: number) {
    // Touch events can still arrive after the area is unmounted.
    const { clientWidth, clientHeight } = area.value ?? { clientWidth: 0, clientHeight: 0 }
    const keep = (value: number, size: number) => {
      const room = ((scale.value - 1) * size) / 2
      return Math.min(Math.max(value, -room), room)
    }
    offset.value = { x: keep(offset.value.x + x, clientWidth), y: keep(offset.value.y + y, clientHeight) }
  }

  /** Initial scale of the gesture, and whether it has exceeded `spreadLimit`. */
  let spread: { from: number; isOver: boolean } | null = null
  function spreadTo(growth: number) {
    spread ??= { from: scale.value, isOver: false }
    if (spread.isOver) return
    if (growth > spreadLimit) {
      spread.isOver = true
      scale.value = 1
      onSpread()
    } else if (isAllowed()) scale.value = Math.min(Math.max(spread.from * growth, 1), largest)
    moveBy(0, 0)
  }

  function endSpread() {
    spread = null
    if (scale.value < smallest) scale.value = 1
    moveBy(0, 0)
  }

  const measure = ({ touches }: TouchEvent) => {
    const [a, b = a] = [...touches]
    const distance = Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY)
    return { x: (a.clientX + b.clientX) / 2, y: (a.clientY + b.clientY) / 2, distance }
  }
  let last = { x: 0, y: 0 }
  let firstDistance = 0
  const touchesChanged = (event: TouchEvent) => {
    spread = null
    if (!event.touches.length) return endSpread()
    last = measure(event)
    firstDistance = measure(event).distance
  }
  const touchMove = (event: TouchEvent) => {
    if (scale.value === 1 && event.touches.length < 2) return
    event.preventDefault()
    event.stopPropagation()
    const now = measure(event)
    if (firstDistance) spreadTo(now.distance / firstDistance)
    moveBy(now.x - last.x, now.y - last.y)
    last = now
  }

  let wheelGrowth = 1
  let wheelEnd: ReturnType<typeof setTimeout> | undefined
  const wheel = (event: WheelEvent) => {
    if (scale.value === 1 && !event.ctrlKey) return
    event.preventDefault()
    if (!event.ctrlKey) return moveBy(-event.deltaX, -event.deltaY)
    wheelGrowth *= Math.exp(-event.deltaY / 100)
    spreadTo(wheelGrowth)
    clearTimeout(wheelEnd)
    wheelEnd = setTimeout(() => {
      endSpread()
      wheelGrowth = 1
    }, 200)
  }

  onMounted(() => {
    const element = area.value!
    element.addEventListener('touchstart', touchesChanged, { passive: true })
    element.addEventListener('touchend', touchesChanged)
    element.addEventListener('touchcancel', touchesChanged)
    element.addEventListener('touchmove', touchMove, { passive: false })
    element.addEventListener('wheel', wheel, { passive: false })
  })
  onUnmounted(() => clearTimeout(wheelEnd))

  return computed(() => ({
    transform: `translate(${offset.value.x}px, ${offset.value.y}px) scale(${scale.value})`,
  }))
}
