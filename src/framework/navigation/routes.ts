import { pages, type Opening } from './pageStack'
import type { RouteRow } from './routeTable'

export interface Route extends RouteRow {
  /** Resolves to the page's result once it closes. */
  open(input?: Record<string, unknown>, opening?: Opening): Promise<unknown>
}

/**
 * Defines the pages of a feature. Its `routes.ts` exports them for the app's route table, and a function for each page
 * that other features open, so that no path is repeated.
 */
export const routes = <Name extends string>(rows: Record<Name, RouteRow>) =>
  Object.fromEntries(
    Object.entries<RouteRow>(rows).map(([name, row]) => [
      name,
      {
        ...row,
        open: (input?: Record<string, unknown>, opening?: Opening) =>
          pages.open(row.path, { arguments: input, ...opening }),
      },
    ]),
  ) as Record<Name, Route>
