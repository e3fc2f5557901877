import { wait } from '../timing/wait'
import { unit } from './designUnits'

const shown = { fill: 'forwards' } as const

/** `lift` and `grow` are in design units. */
export async function playFlyAnimation(
  source: HTMLElement,
  target: HTMLElement,
  { lift = 20, grow = 20 } = {},
) {
  const from = source.getBoundingClientRect()
  // Within the page, so that the copy disappears if the page closes.
  const host = source.closest<HTMLElement>('.page') ?? document.body
  const origin = host.getBoundingClientRect()
  const copy = host.appendChild(source.cloneNode(true) as HTMLElement)
  copy.ariaHidden = 'true'
  Object.assign(copy.style, {
    position: 'absolute',
    zIndex: '1',
    opacity: '1',
    margin: '0',
    pointerEvents: 'none',
    left: `${from.left - origin.left}px`,
    top: `${from.top - origin.top}px`,
    width: `${from.width}px`,
    height: `${from.height}px`,
  })

  const upon = (place: DOMRect) => ({
    translate: [
      `${place.left + place.width / 2 - from.left - from.width / 2}px`,
      `${place.top + place.height / 2 - from.top - from.height / 2}px`,
    ].join(' '),
    scale: `${place.width / from.width} ${place.height / from.height}`,
  })
  const [more, higher] = [grow * unit(), lift * unit()]
  const above = new DOMRect(
    from.left,
    from.top - from.height - higher,
    from.width + more,
    from.height + higher,
  )

  try {
    await wait(75)
    const rising = { ...shown, duration: 500, easing: 'cubic-bezier(0.35, 0.91, 0.33, 0.97)' }
    await copy.animate(upon(above), rising).finished
    copy.animate({ rotate: '360deg' }, { duration: 600 })
    const flying = { ...shown, duration: 600, easing: 'cubic-bezier(0.42, 0, 1, 1)' }
    await copy.animate(upon(target.getBoundingClientRect()), flying).finished
  } finally {
    copy.remove()
  }
}
