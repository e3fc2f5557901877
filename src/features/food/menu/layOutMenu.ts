import type { FoodItem, MenuCategory } from '../foodRecords'

/** The heights of rows, in design units. They are fixed, so that every category's place is known. */
export const titleHeight = 40
export const dishHeight = 104

interface MenuRow {
  top: number
  category: MenuCategory
  /** None for the row with the category's name. */
  dish?: FoodItem
}

/** The whole menu as one list: where each category begins, and where each row stands. */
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
