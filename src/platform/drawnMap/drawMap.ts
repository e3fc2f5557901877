import type { GeoPoint } from '../coordinates'
import type { MapOptions, MapView } from '../map'
import { blockLength, pointAt, spotOf, type Spot } from './city'
import { CityPainter } from './CityPainter'
import { moveByHand } from './moveByHand'

type Handler = (centre: GeoPoint) => void

const scaleAt = (zoom: number) => blockLength * 2 ** (zoom - 18)

export function drawMap(element: HTMLElement, options: MapOptions, start: GeoPoint): MapView {
  let centre = spotOf(options.center ?? start)
  let zoom = options.zoomLevel
  let frame = 0
  const markers: { spot: Spot; image: HTMLImageElement }[] = []
  const handlers = { frame: new Set<Handler>(), regionChanged: new Set<Handler>() }

  const emit = (event: keyof typeof handlers) =>
    handlers[event].forEach((handler) => handler(pointAt(centre)))
  const on = (event: keyof typeof handlers) => (handler: Handler) => {
    handlers[event].add(handler)
    return () => void handlers[event].delete(handler)
  }

  const canvas = document.createElement('canvas')
  canvas.className = 'absolute inset-0 size-full touch-none'
  const pen = canvas.getContext('2d')!

  function paint() {
    frame = 0
    const { clientWidth: width, clientHeight: height } = canvas
    canvas.width = width * devicePixelRatio
    canvas.height = height * devicePixelRatio
    pen.scale(devicePixelRatio, devicePixelRatio)
    const painter = new CityPainter(pen, { centre, scale: scaleAt(zoom), width, height })
    painter.paint()
    for (const { spot, image } of markers) {
      const { x, y } = painter.onScreen(spot)
      pen.drawImage(image, x - image.width / 2, y - image.height / 2)
    }
    emit('frame')
  }
  const repaint = () => void (frame ||= requestAnimationFrame(paint))

  function moveBy(x: number, y: number) {
    centre = { x: centre.x - x / scaleAt(zoom), y: centre.y - y / scaleAt(zoom) }
    repaint()
  }
  function zoomBy(steps: number, x: number, y: number) {
    const before = scaleAt(zoom)
    zoom = Math.min(Math.max(zoom + steps, options.minZoomLevel), options.maxZoomLevel)
    const growth = scaleAt(zoom) / before - 1
    moveBy((canvas.clientWidth / 2 - x) * growth, (canvas.clientHeight / 2 - y) * growth)
  }
  const letGo = moveByHand(canvas, { moveBy, zoomBy, onRest: () => emit('regionChanged') })

  const sizes = new ResizeObserver(repaint)
  sizes.observe(canvas)
  const controls = zoomControls((steps) => {
    zoomBy(steps, canvas.clientWidth / 2, canvas.clientHeight / 2)
    emit('regionChanged')
  })
  element.append(canvas, controls)

  return {
    async setOptions(given) {
      options = given
      zoom = given.zoomLevel
      if (given.center) centre = spotOf(given.center)
      repaint()
      return true
    },
    async addMarker(point, address) {
      const image = new Image()
      image.src = address
      await image.decode()
      markers.push({ spot: spotOf(point), image })
      repaint()
    },
    onFrame: on('frame'),
    onRegionChanged: on('regionChanged'),
    remove() {
      letGo()
      sizes.disconnect()
      cancelAnimationFrame(frame)
      canvas.remove()
      controls.remove()
    },
  }
}

function zoomControls(zoomBy: (steps: number) => void) {
  const controls = document.createElement('div')
  controls.className = 'absolute right-12 bottom-12 z-1 divide-y divide-line rounded-4 bg-white shadow-md'
  for (const [label, sign, steps] of [
    ['放大', '＋', 1],
    ['缩小', '－', -1],
  ] as const) {
    const button = document.createElement('button')
    button.className = 'block size-32 text-16 text-muted'
    button.ariaLabel = label
    button.textContent = sign
    button.onclick = () => zoomBy(steps)
    controls.append(button)
  }
  return controls
}
