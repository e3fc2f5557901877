import type { LoadPage } from './pageCode'

export type Transition = 'slide' | 'quickSlide' | 'up' | 'fade' | 'slowFade' | 'sheet' | 'none'

/** One screen of the app by its path. The page is loaded when it is first opened. */
export interface RouteRow {
  path: string
  page: LoadPage
  /** Only for signed-in users. */
  guarded?: boolean
  transition?: Transition
  /** Never stands on the stack twice: the open one comes forward with what it is opened with. */
  single?: boolean
  /** The inputs that only the app itself may give: no link fills them, or opens a page of which that is everything. */
  fromApp?: string[] | 'everything'
}

/** The row of the longest beginning of the path that is one; "/" is a row, so every name leads somewhere. */
export function findRow(rows: RouteRow[], name: string) {
  const segments = name.split('?')[0].split('/').filter(Boolean)
  for (let length = segments.length; length >= 0; length--) {
    const path = `/${segments.slice(0, length).join('/')}`
    const row = rows.find((row) => row.path === path)
    if (row) return row
  }
}

/** The name of a route: its path, with the parameters as its query. */
export function withParameters(name: string, parameters: Record<string, unknown> = {}) {
  const texts = Object.entries(parameters).map(([key, value]) => [key, String(value ?? '')])
  const query = new URLSearchParams(texts).toString()
  return query ? `${name}${name.includes('?') ? '&' : '?'}${query}` : name
}
