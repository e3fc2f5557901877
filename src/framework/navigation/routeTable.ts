import type { LoadPage } from './pageCode'

export type Transition = 'slide' | 'quickSlide' | 'up' | 'fade' | 'slowFade' | 'sheet' | 'none'

export interface RouteRow {
  path: string
  page: LoadPage
  /** Only for signed-in users. */
  guarded?: boolean
  transition?: Transition
  /** Opens only once. Opening it again returns to the open page and replaces its arguments. */
  single?: boolean
  /** Inputs that links can't set. Links can't open the page at all if this is 'everything'. */
  fromApp?: string[] | 'everything'
}

/** Ignores trailing segments without a row of their own: "/tab/x" finds "/tab", and "/x" finds "/". */
export function findRow(rows: RouteRow[], name: string) {
  const segments = name.split('?')[0].split('/').filter(Boolean)
  for (let length = segments.length; length >= 0; length--) {
    const path = `/${segments.slice(0, length).join('/')}`
    const row = rows.find((row) => row.path === path)
    if (row) return row
  }
}

export function withParameters(name: string, parameters: Record<string, unknown> = {}) {
  const strings = Object.entries(parameters).map(([key, value]) => [key, String(value ?? '')])
  const query = new URLSearchParams(strings).toString()
  return query ? `${name}${name.includes('?') ? '&' : '?'}${query}` : name
}
