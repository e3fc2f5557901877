import type { PageRoute } from './pageRoute'
import { pages } from './pageStack'

const pathOf = (name: string) => name.split('?')[0]

/** The open routes in the order in which they were opened. */
export const routeHistory = () => pages.routes.toSorted((a, b) => a.id - b.id)

const routeNameMatches = (route: PageRoute, path: string) => route.path === pathOf(path)

const findHistoryRoutesByPath = (path: string) =>
  routeHistory().filter((route) => routeNameMatches(route, path))

/** Takes every page of the path from the stack, so that a new one will be the only one. */
export const removeRouteFromHistory = (name: string) => pages.remove(findHistoryRoutesByPath(name))
