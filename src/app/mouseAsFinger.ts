/** Vant's carousels and pickers only support touch events. This lets the mouse drag them too. */
export function letMouseActAsFinger() {
  let target: Element | null = null
  let start: MouseEvent | null = null
  let isDragged = false

  const touch = (type: string, { clientX, clientY }: MouseEvent) =>
    target?.dispatchEvent(
      Object.assign(new Event(type, { bubbles: true, cancelable: true }), {
        touches: [{ clientX, clientY }],
      }),
    )

  addEventListener(
    'mousedown',
    (event) => {
      const pressed = event.target as Element
      isDragged = false
      if (event.button !== 0 || !pressed.closest('.van-swipe, .van-picker__columns')) return
      event.stopPropagation()
      target = pressed
      start = event
      touch('touchstart', event)
    },
    { capture: true },
  )
  addEventListener('mousemove', (event) => {
    if (!start) return
    isDragged ||= Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY) > 5
    if (isDragged) touch('touchmove', event)
  })
  addEventListener('mouseup', (event) => {
    touch('touchend', event)
    target = start = null
  })
  const ignoreClickAfterDrag = (event: Event) => {
    if (isDragged) event.stopPropagation()
    isDragged = false
  }
  addEventListener('click', ignoreClickAfterDrag, { capture: true })
}
