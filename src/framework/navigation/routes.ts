import { pages, type Opening } from './pageStack'
import type { RouteRow } from './routeTable'

export interface Route extends RouteRow {
  open(input?: Record<string, unknown>, opening?: Opening): Promise<unknown>
}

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
