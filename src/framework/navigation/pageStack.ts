import { shallowReactive, type Component } from 'vue'
import { shell } from '@/platform/shell'
import { PageRoute, type Preview, type RouteInput } from './pageRoute'
import { routeLogWriter } from './routeLog'
import { findRow, withParameters, type RouteRow, type Transition } from './routeTable'

/** Where a page opens; on top by default. It doesn't open if the given page has closed. */
export interface Placing {
  /** Replaces this page, whose opener receives the new page's result. */
  inPlaceOf?: PageRoute
  /** Opens directly above this page and replaces everything that was above it, or only up to `inPlaceOf`. */
  above?: PageRoute
}

export interface Opening extends Placing {
  preview?: Preview
}

interface OpenOptions extends RouteInput, Opening {
  /** Opens the page even if the same one is on top, which otherwise counts as a double tap. */
  duplicates?: boolean
}

export interface Target {
  name: string
  arguments?: unknown
  preview?: Preview
}
/** Returns the page to open instead, such as the login, or null. */
type Guard = (row: RouteRow, target: Target) => Target | null

const isOverlay = ({ kind }: PageRoute['view']) => kind === 'overlay'

export class PageStack {
  /** From bottom to top. */
  readonly routes = shallowReactive<PageRoute[]>([])
  private rows: RouteRow[] = []
  private guard: Guard = () => null

  install(rows: RouteRow[], guard: Guard) {
    this.rows = rows
    this.guard = guard
  }

  rowOf(path: string) {
    return this.rows.find((row) => row.path === path.replace(/(.)\/$/, '$1'))
  }

  /** The topmost page, even below dialogs and sheets. */
  get current(): PageRoute | undefined {
    return this.routes.findLast(({ view }) => view.kind === 'page')
  }

  /** Resolves to the page's result once it closes. */
  async open(name: string, options: OpenOptions = {}): Promise<unknown> {
    const { parameters, duplicates, inPlaceOf, above, preview } = options
    const target = { name: withParameters(name, parameters), arguments: options.arguments, preview }
    if (!duplicates && this.current?.isFor(target.name, target.arguments)) return
    if (inPlaceOf?.isOpen === false || above?.isOpen === false) return
    if (above) return this.put(target, this.unpinnedAbove(above, inPlaceOf), this.routes.indexOf(above) + 1)
    return inPlaceOf ? this.put(target, [inPlaceOf], this.routes.indexOf(inPlaceOf)) : this.put(target)
  }

  show(component: Component, props: object = {}, transition: Transition = 'fade') {
    const load = async () => ({ default: component })
    return this.push(new PageRoute(this, { name: '', kind: 'overlay', transition, load, props }))
  }

  /** Handles the back key: closes an open panel of the topmost route, or leaves the route. */
  back() {
    const top = this.routes.at(-1)
    const hasClosed = [...(top?.panelClosers ?? [])].some((close) => close())
    return hasClosed ? undefined : top?.leave()
  }

  backUntil(matches: (route: PageRoute) => boolean) {
    const match = this.routes.findLast(matches) ?? this.routes[0]
    this.remove(this.unpinnedAbove(match))
  }

  /** Also closes dialogs and sheets, which may be about the user. */
  closeGuarded() {
    const isAboutUser = ({ view, isPinned, isIndependent }: PageRoute) =>
      isOverlay(view) ? !isPinned && !isIndependent : view.guarded
    this.remove(this.routes.filter(isAboutUser))
  }

  /** `place` is an index in `routes`; by default on top, but beneath pinned dialogs. */
  private put(target: Target, replaced: PageRoute[] = [], place?: number): Promise<unknown> {
    const row = findRow(this.rows, target.name)
    if (!row) return Promise.resolve(undefined)
    const redirect = this.guard(row, target)
    if (redirect) return this.put(redirect, replaced, place)

    const { page: load, guarded, single } = row
    const open = single && this.routes.find(({ view }) => view.load === load)
    if (open) {
      open.view.arguments = target.arguments
      this.backUntil((route) => route === open)
      return Promise.resolve(undefined)
    }
    const transition = this.routes.length ? (row.transition ?? 'slide') : 'none'
    const route = new PageRoute(this, { ...target, kind: 'page', transition, load, guarded })
    const pinned = this.routes.findIndex(({ isPinned }) => isPinned)
    return this.push(route, replaced, place ?? (pinned < 0 ? undefined : pinned)).result
  }

  /** Only the topmost route is animated. */
  remove(routes: PageRoute[], result?: unknown) {
    this.change(() => {
      routes.forEach((route) => this.closeDialogsOf(route))
      const top = this.routes.at(-1)
      routes.forEach((route) => this.take(route, route !== top, result))
    })
    if (routes.length && !this.routes.length) void shell.exit()
  }

  /** The opener of the first replaced page receives the new route's result. */
  private push(route: PageRoute, replaced: PageRoute[] = [], place = this.routes.length) {
    const first = replaced.find(({ view }) => !isOverlay(view))
    this.change(() => {
      for (const old of replaced) {
        this.closeDialogsOf(old)
        this.take(old, true, old === first ? route.result : undefined)
      }
      this.routes.splice(place, 0, route)
    })
    routeLogWriter(`OPENED ${route.path}`)
    return route
  }

  private closeDialogsOf(page: PageRoute) {
    if (!page.isOpen || isOverlay(page.view)) return
    for (const above of this.unpinnedAbove(page)) {
      if (!isOverlay(above.view)) return
      if (!above.isIndependent) this.take(above, false)
    }
  }

  private unpinnedAbove(route: PageRoute, last?: PageRoute) {
    const end = last && this.routes.indexOf(last) + 1
    return this.routes.slice(this.routes.indexOf(route) + 1, end).filter(({ isPinned }) => !isPinned)
  }

  private take(route: PageRoute, unseen: boolean, result?: unknown) {
    const place = this.routes.indexOf(route)
    if (place < 0) return
    route.leavesUnseen = unseen
    this.routes.splice(place, 1)
    routeLogWriter(`CLOSED ${route.path}`)
    route.settle(result)
  }

  /** Notifies a page that the change has uncovered, and the sheets above it. */
  private change(make: () => void) {
    const before = [...this.routes]
    const top = this.current
    make()
    const { current } = this
    if (!current || current === top || !before.includes(current)) return
    const seen = this.routes.slice(this.routes.indexOf(current))
    seen.forEach((route) => route.becomeVisible())
  }
}

export const pages = new PageStack()

export const isFirstRoute = (route: PageRoute) => route === pages.routes[0]
