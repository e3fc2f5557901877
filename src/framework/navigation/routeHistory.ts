import type { PageRoute } from './pageRoute'
import { pages } from './pageStack'

const pathOf = (name: string) => name.split('?')[0]

export const routeHistory = () => pages.routes.toSorted((a, b) => a.id - b.id)

const routeNameMatches = (route: PageRoute, path: string) => route.path === pathOf(path)

const findHistoryRoutesByPath = (path: string) =>
  routeHistory().filter((route) => routeNameMatches(route, path))

export const removeRouteFromHistory = (name: string) => pages.remove(findHistoryRoutesByPath(name))
