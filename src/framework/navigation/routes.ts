import { pages, type Opening } from './pageStack'
import type { RouteRow } from './routeTable'

export interface Route extends RouteRow {
  /** Opens the page with its input; gives what it is closed with. */
  open(input?: Record<string, unknown>, opening?: Opening): Promise<unknown>
}

/**
 * The pages of a feature, by name. Its `routes.ts` exports them for the table of all routes, and a function for each page
 * that others open, so that nobody writes a path.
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
