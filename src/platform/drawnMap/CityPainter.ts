import { blockLength, chance, crossing, landscapeOf, placeIn, quarters, streetOf, world } from './city'
import type { Block, CityPlace, Spot } from './city'

export interface View {
  centre: Spot
  /** Length of a smallest block, in pixels. */
  scale: number
  width: number
  height: number
}

const colors = {
  land: '#f4f2ee',
  building: '#e9e5dc',
  park: '#d3ebc8',
  lake: '#b9dcf2',
  street: '#fff',
  mainStreet: '#fff0c2',
  kerb: '#ddd7ca',
  place: '#e8a15c',
  text: '#626262',
}

interface Street {
  from: Spot
  to: Spot
  name: string
  width: number
  isMain: boolean
}

export class CityPainter {
  private readonly streets: Street[] = []
  private readonly places: CityPlace[] = []

  constructor(
    private readonly pen: CanvasRenderingContext2D,
    private readonly view: View,
  ) {}

  paint() {
    const { pen, view } = this
    pen.fillStyle = colors.land
    pen.fillRect(0, 0, view.width, view.height)
    this.paintBlock(world)
    this.paintStreets()
    this.places.forEach((place) => this.markPlace(place))
  }

  onScreen({ x, y }: Spot): Spot {
    const { centre, scale, width, height } = this.view
    return { x: (x - centre.x) * scale + width / 2, y: (y - centre.y) * scale + height / 2 }
  }

  private paintBlock(block: Block) {
    const { x, y } = this.onScreen({ x: block.left, y: block.top })
    const { x: right, y: bottom } = this.onScreen({ x: block.right, y: block.bottom })
    const size = this.view.scale * 2 ** block.level
    if (right < 0 || bottom < 0 || x > this.view.width || y > this.view.height || size < 12) return

    const landscape = landscapeOf(block)
    if (landscape) {
      this.fill(colors[landscape], x, y, right - x, bottom - y, landscape === 'lake' ? size / 3 : 6)
      if (size > 60) this.places.push(placeIn(block))
    } else if (block.level) {
      quarters(block).forEach((quarter) => this.paintBlock(quarter))
      if (size > 90) this.layStreets(block, x, y, right, bottom)
    } else if (size > 50) {
      this.paintBuildings(block, x, y, right - x, bottom - y)
      if (standsOut(block, size)) this.places.push(placeIn(block))
    }
  }

  private fill(color: string, x: number, y: number, width: number, height: number, radius: number) {
    this.pen.fillStyle = color
    this.pen.beginPath()
    this.pen.roundRect(x, y, width, height, radius)
    this.pen.fill()
  }

  private paintBuildings({ column, row }: Block, x: number, y: number, width: number, height: number) {
    for (const corner of [0, 1, 2, 3]) {
      const size = 0.2 + 0.14 * chance(8, column, row, corner)
      const [left, top] = [corner % 2 ? 0.53 : 0.47 - size, corner > 1 ? 0.54 : 0.46 - size]
      this.fill(colors.building, x + left * width, y + top * height, size * width, size * height, 2)
    }
  }

  private layStreets(block: Block, left: number, top: number, right: number, bottom: number) {
    const { x, y } = this.onScreen(crossing(block))
    const metres = [7, 10, 14, 20][Math.min(block.level, 4) - 1]
    const look = {
      width: Math.max((metres * this.view.scale) / blockLength, Math.min(4, (right - left) / 80)),
      isMain: block.level > 2 && right - left > 250,
    }
    const exists = (street: number) => block.level > 2 || chance(9, street, block.column, block.row) > 0.25
    if (exists(1)) {
      const name = streetOf(block, 'east')
      this.streets.push({ ...look, name, from: { x: left, y }, to: { x: right, y } })
    }
    if (exists(2)) {
      const name = streetOf(block, 'south')
      this.streets.push({ ...look, name, from: { x, y: top }, to: { x, y: bottom } })
    }
  }

  private paintStreets() {
    const { pen, streets } = this
    const stroke = ({ from, to }: Street, width: number, color: string) => {
      pen.lineWidth = width
      pen.strokeStyle = color
      pen.beginPath()
      pen.moveTo(from.x, from.y)
      pen.lineTo(to.x, to.y)
      pen.stroke()
    }
    streets.sort((a, b) => a.width - b.width)
    streets.forEach((street) => stroke(street, street.width + 1.5, colors.kerb))
    streets.forEach((street) =>
      stroke(street, street.width, street.isMain ? colors.mainStreet : colors.street),
    )
    for (const { from, to, name, width } of streets) {
      const isLong = Math.hypot(to.x - from.x, to.y - from.y) > 250
      if (!isLong || width < 9) continue
      const at = { x: from.x + (to.x - from.x) / 4, y: from.y + (to.y - from.y) / 4 }
      if (from.y === to.y) this.write(name, at)
      else [...name].forEach((letter, index) => this.write(letter, { x: at.x, y: at.y + index * 13 }))
    }
  }

  private markPlace(place: CityPlace) {
    const { pen } = this
    const { x, y } = this.onScreen(place)
    pen.fillStyle = colors.place
    pen.beginPath()
    pen.arc(x, y, 3, 0, 2 * Math.PI)
    pen.fill()
    this.write(place.name, { x, y: y + 12 })
  }

  private write(text: string, { x, y }: Spot) {
    const { pen } = this
    pen.font = '11px "PingFang SC", "Noto Sans CJK SC", sans-serif'
    pen.textAlign = 'center'
    pen.textBaseline = 'middle'
    pen.lineJoin = 'round'
    pen.lineWidth = 3
    pen.strokeStyle = colors.land
    pen.fillStyle = colors.text
    pen.strokeText(text, x, y)
    pen.fillText(text, x, y)
  }
}

/** Selects fewer places when the map is zoomed out, so that their names don't overlap. */
const standsOut = ({ column, row }: Block, size: number) => {
  const shared = column | row
  return size * (shared & -shared) >= 130
}
