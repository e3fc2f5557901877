import type { FoodItem, MenuCategory } from '../foodRecords'

/** Heights of rows in design units. They are fixed, so that positions can be calculated. */
export const titleHeight = 40
export const dishHeight = 104

interface MenuRow {
  top: number
  category: MenuCategory
  /** Undefined in the title row of a category. */
  dish?: FoodItem
}

export function layOutMenu(menu: readonly MenuCategory[]) {
  const rows: MenuRow[] = []
  const starts: number[] = []
  let height = 0
  for (const category of menu) {
    starts.push(height)
    rows.push({ top: height, category })
    height += titleHeight
    for (const dish of category.items) {
      rows.push({ top: height, category, dish })
      height += dishHeight
    }
  }
  return { rows, starts, height }
}
