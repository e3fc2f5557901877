/**
 * Turns pointer, wheel and double-click events on an element into pans and zooms. Moves of the
 * pointers record a speed, and once the last finger lifts, `glide` goes on with it frame by frame
 * until it is too slow. `onRest` then reports the end, as it does after wheel events and a double
 * click.
 */
interface Movable {
  moveBy(x: number, y: number): void
  /** Negative steps zoom out. */
  zoomBy(steps: number, x: number, y: number): void
  onRest(): void
}

/** Share of the speed that remains after a millisecond of gliding. */
const friction = 0.996
/**
 * In pixels per millisecond. A glide that starts at 1 falls below this after about 976 ms, as
 * 0.996 ** 976 is 0.02.
 */
const slowest = 0.02

export function moveByHand(element: HTMLElement, { moveBy, zoomBy, onRest }: Movable) {
  const fingers = new Map<number, { x: number; y: number }>()
  let speed = { x: 0, y: 0 }
  let lastMove = 0
  let gliding = 0
  let resting: ReturnType<typeof setTimeout> | undefined

  const middle = () => {
    const all = [...fingers.values()]
    const x = all.reduce((sum, finger) => sum + finger.x, 0) / all.length
    const y = all.reduce((sum, finger) => sum + finger.y, 0) / all.length
    // A single finger has a spread of 0, which rules out zooming. Two fingers at x 100 and 300
    // have the middle 200 and the spread 100.
    return { x, y, spread: Math.hypot(all[0].x - x, all[0].y - y) }
  }

  element.addEventListener('pointerdown', (event) => {
    element.setPointerCapture(event.pointerId)
    fingers.set(event.pointerId, { x: event.offsetX, y: event.offsetY })
    cancelAnimationFrame(gliding)
    speed = { x: 0, y: 0 }
    lastMove = event.timeStamp
  })

  element.addEventListener('pointermove', (event) => {
    if (!fingers.has(event.pointerId)) return
    const before = middle()
    fingers.set(event.pointerId, { x: event.offsetX, y: event.offsetY })
    const now = middle()
    const [x, y] = [now.x - before.x, now.y - before.y]
    moveBy(x, y)
    // A spread that grows from 100 to 200 is one step, and back to 100 is minus one.
    if (before.spread && now.spread) zoomBy(Math.log2(now.spread / before.spread), now.x, now.y)
    const time = Math.max(event.timeStamp - lastMove, 1)
    speed = { x: x / time, y: y / time }
    lastMove = event.timeStamp
  })

  const lift = (event: PointerEvent) => {
    if (!fingers.delete(event.pointerId) || fingers.size) return
    // A finger that rested before it lifted shouldn't throw the map.
    if (event.timeStamp - lastMove > 60) speed = { x: 0, y: 0 }
    glide(performance.now())
  }
  element.addEventListener('pointerup', lift)
  element.addEventListener('pointercancel', lift)

  function glide(last: number) {
    if (Math.hypot(speed.x, speed.y) < slowest) return onRest()
    gliding = requestAnimationFrame((now) => {
      const time = now - last
      moveBy(speed.x * time, speed.y * time)
      speed = { x: speed.x * friction ** time, y: speed.y * friction ** time }
      glide(now)
    })
  }

  element.addEventListener('wheel', (event) => {
    event.preventDefault()
    zoomBy(-event.deltaY / 300, event.offsetX, event.offsetY)
    clearTimeout(resting)
    resting = setTimeout(onRest, 150)
  })
  element.addEventListener('dblclick', (event) => {
    zoomBy(1, event.offsetX, event.offsetY)
    onRest()
  })

  return () => {
    cancelAnimationFrame(gliding)
    clearTimeout(resting)
  }
}
