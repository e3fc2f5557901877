import { computed, onMounted, onUnmounted, ref, type Ref } from 'vue'

const largest = 2.5
/** What fingers enlarge by no more was no wish. */
const smallest = 1.15
/** Fingers that are spread so far in one go want more than a larger picture. */
const spreadLimit = 1.5

interface ZoomOptions {
  isAllowed: () => boolean
  onSpread: () => void
}

/**
 * Lets two fingers, or those on a touchpad, enlarge the picture of an area, and one then move it about. Gives the
 * style of the picture.
 */
export function useZoom(area: Ref<HTMLElement | null>, { isAllowed, onSpread }: ZoomOptions) {
  const scale = ref(1)
  const offset = ref({ x: 0, y: 0 })

  /** The picture never leaves a gap. */
  function moveBy(x: number, y: number) {
    // The fingers may still move when the area has gone.
    const { clientWidth, clientHeight } = area.value ?? { clientWidth: 0, clientHeight: 0 }
    const keep = (value: number, size: number) => {
      const room = ((scale.value - 1) * size) / 2
      return Math.min(Math.max(value, -room), room)
    }
    offset.value = { x: keep(offset.value.x + x, clientWidth), y: keep(offset.value.y + y, clientHeight) }
  }

  /** The scale at which the fingers began to spread, and whether they have gone past the limit. */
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
