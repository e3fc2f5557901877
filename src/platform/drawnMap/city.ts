import type { GeoPoint } from '../coordinates'

/**
 * An endless invented city. Two streets divide the world into four blocks, each of these again, and so on.
 * Positions are in smallest blocks, from the world's north-western corner.
 */
const smallestBlocks = 2 ** 18
/** In metres at the equator. At zoom 18 a pixel is one metre. */
export const blockLength = 153

export interface Block {
  /** 0 for the smallest blocks. Each level doubles the length of the sides. */
  level: number
  column: number
  row: number
  left: number
  top: number
  right: number
  bottom: number
}

export const world: Block = {
  level: 18,
  column: 0,
  row: 0,
  left: 0,
  top: 0,
  right: smallestBlocks,
  bottom: smallestBlocks,
}

export interface Spot {
  x: number
  y: number
}

export function spotOf({ latitude, longitude }: GeoPoint): Spot {
  const north = Math.asinh(Math.tan((latitude * Math.PI) / 180))
  return {
    x: (longitude / 360 + 0.5) * smallestBlocks,
    y: (0.5 - north / (2 * Math.PI)) * smallestBlocks,
  }
}

export const pointAt = ({ x, y }: Spot): GeoPoint => ({
  latitude: (Math.atan(Math.sinh((0.5 - y / smallestBlocks) * 2 * Math.PI)) * 180) / Math.PI,
  longitude: (x / smallestBlocks - 0.5) * 360,
})

/** Always the same for the same seeds. */
export function chance(...seeds: number[]) {
  let hash = 0x9e3779b9
  for (const seed of seeds) {
    hash = Math.imul(hash ^ seed, 0x85ebca6b)
    hash ^= hash >>> 13
    hash = Math.imul(hash, 0xc2b2ae35)
    hash ^= hash >>> 16
  }
  return (hash >>> 0) / 2 ** 32
}

const pick = <T>(items: T[], ...seeds: number[]) => items[Math.floor(chance(...seeds) * items.length)]

export function crossing({ level, column, row, left, top, right, bottom }: Block): Spot {
  const place = (from: number, to: number, ...seeds: number[]) =>
    from + (to - from) * (0.43 + 0.14 * chance(...seeds))
  return { x: place(left, right, 1, level, column), y: place(top, bottom, 2, level, row) }
}

export function quarters(block: Block): Block[] {
  const { x, y } = crossing(block)
  const [level, column, row] = [block.level - 1, block.column * 2, block.row * 2]
  return [
    { ...block, level, column, row, right: x, bottom: y },
    { ...block, level, column: column + 1, row, left: x, bottom: y },
    { ...block, level, column, row: row + 1, right: x, top: y },
    { ...block, level, column: column + 1, row: row + 1, left: x, top: y },
  ]
}

export function landscapeOf({ level, column, row }: Block): 'park' | 'lake' | null {
  const share = chance(3, level, column, row)
  if (level === 1 || level === 2) return share < 0.06 ? 'park' : null
  if (level === 3) return share < 0.05 ? 'lake' : null
  return level > 5 && level < 11 && share < 0.1 ? 'park' : null
}

const names = ['澄川', '梅园', '锦绣', '桂香', '听雨', '望湖', '松林', '竹苑', '丰收', '长青', '和平', '书院']

export const streetOf = ({ level, column, row }: Block, direction: 'east' | 'south') =>
  direction === 'east' ? `${pick(names, 4, level, row)}路` : `${pick(names, 5, level, column)}街`

const kinds =
  '便利店 小学 菜市场 咖啡馆 社区医院 书店 健身房 面包房 花店 幼儿园 老年活动中心 羽毛球馆 小吃街 公交站'.split(
    ' ',
  )

export interface CityPlace extends Spot {
  name: string
  address: string
}

export function placeIn(block: Block): CityPlace {
  const { column, row } = block
  const landscape = landscapeOf(block)
  const kind = landscape ? { park: '公园', lake: '湖' }[landscape] : pick(kinds, 6, column, row)
  const around = { ...block, level: block.level + 1, column: column >> 1, row: row >> 1 }
  return {
    ...crossing(block),
    name: pick(names, 7, column >> 2, row >> 2) + kind,
    address: `${streetOf(around, 'east')} ${1 + (column % 400)} 号`,
  }
}
