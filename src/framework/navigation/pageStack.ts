import { shallowReactive, type Component } from 'vue'
import { shell } from '@/platform/shell'
import { PageRoute, type Preview, type RouteInput } from './pageRoute'
import { routeLogWriter } from './routeLog'
import { findRow, withParameters, type RouteRow, type Transition } from './routeTable'

/** Where a page opens, if not on top of all others. A page that has gone by then keeps it from opening. */
export interface Placing {
  /** Takes this page's place, and gives its result to whoever has opened that one. */
  inPlaceOf?: PageRoute
  /** Lies right above this page. What lay between them goes, as if replaced, and this page hears nothing of it. */
  above?: PageRoute
}

/** How a page opens. */
export interface Opening extends Placing {
  preview?: Preview
}

interface OpenOptions extends RouteInput, Opening {
  /** Opens the page although the same one is on top, as a double tap would. */
  duplicates?: boolean
}

export interface Target {
  name: string
  arguments?: unknown
  preview?: Preview
}
/** Where a request for a route leads instead, if anywhere. */
type Guard = (row: RouteRow, target: Target) => Target | null

const isOverlay = ({ kind }: PageRoute['view']) => kind === 'overlay'

export class PageStack {
  /** From the first page up to the one on top. */
  readonly routes = shallowReactive<PageRoute[]>([])
  private rows: RouteRow[] = []
  private guard: Guard = () => null

  install(rows: RouteRow[], guard: Guard) {
    this.rows = rows
    this.guard = guard
  }

  /** The row of exactly this path. */
  rowOf(path: string) {
    return this.rows.find((row) => row.path === path.replace(/(.)\/$/, '$1'))
  }

  /** The page on top, whatever dialog or sheet lies over it. */
  get current(): PageRoute | undefined {
    return this.routes.findLast(({ view }) => view.kind === 'page')
  }

  /** Opens a page; gives what it is closed with. */
  async open(name: string, options: OpenOptions = {}): Promise<unknown> {
    const { parameters, duplicates, inPlaceOf, above, preview } = options
    const target = { name: withParameters(name, parameters), arguments: options.arguments, preview }
    if (!duplicates && this.current?.isFor(target.name, target.arguments)) return
    if (inPlaceOf?.isOpen === false || above?.isOpen === false) return
    if (above) return this.put(target, this.looseAbove(above), this.routes.indexOf(above) + 1)
    return inPlaceOf ? this.put(target, [inPlaceOf], this.routes.indexOf(inPlaceOf)) : this.put(target)
  }

  /** Lays a dialog or sheet over the page. */
  show(component: Component, props: object = {}, transition: Transition = 'fade') {
    const load = async () => ({ default: component })
    return this.push(new PageRoute(this, { name: '', kind: 'overlay', transition, load, props }))
  }

  /** Leaves the topmost page, dialog or sheet, as the back key does. */
  back() {
    return this.routes.at(-1)?.leave()
  }

  /** Closes pages until the one on top is meant. */
  backUntil(isMeant: (route: PageRoute) => boolean) {
    const meant = this.routes.findLast(isMeant) ?? this.routes[0]
    this.remove(this.looseAbove(meant))
  }

  /** Closes the pages that are only for signed-in users, and the dialogs and sheets that may be about the user. */
  closeGuarded() {
    const isAboutUser = ({ view, isPinned, isIndependent }: PageRoute) =>
      isOverlay(view) ? !isPinned && !isIndependent : view.guarded
    this.remove(this.routes.filter(isAboutUser))
  }

  /** Opens a page on top, or at a place where it takes that of others. */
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

  /** Takes routes from the stack. Only the topmost is seen to go. */
  remove(routes: PageRoute[], result?: unknown) {
    this.change(() => {
      routes.forEach((route) => this.dismissOver(route))
      const top = this.routes.at(-1)
      routes.forEach((route) => this.take(route, route !== top, result))
    })
    if (routes.length && !this.routes.length) void shell.exit()
  }

  /** Whoever has opened the first of the replaced pages gets the new one's result. */
  private push(route: PageRoute, replaced: PageRoute[] = [], place = this.routes.length) {
    const first = replaced.find(({ view }) => !isOverlay(view))
    this.change(() => {
      for (const old of replaced) {
        this.dismissOver(old)
        this.take(old, true, old === first ? route.result : undefined)
      }
      this.routes.splice(place, 0, route)
    })
    routeLogWriter(`OPENED ${route.path}`)
    return route
  }

  /** The dialogs and sheets over a page go with it: what they ask no longer matters. */
  private dismissOver(page: PageRoute) {
    if (!page.isOpen || isOverlay(page.view)) return
    for (const above of this.looseAbove(page)) {
      if (!isOverlay(above.view)) return
      if (!above.isIndependent) this.take(above, false)
    }
  }

  private looseAbove(route: PageRoute) {
    return this.routes.slice(this.routes.indexOf(route) + 1).filter(({ isPinned }) => !isPinned)
  }

  private take(route: PageRoute, unseen: boolean, result?: unknown) {
    const place = this.routes.indexOf(route)
    if (place < 0) return
    route.leavesUnseen = unseen
    this.routes.splice(place, 1)
    routeLogWriter(`CLOSED ${route.path}`)
    route.settle(result)
  }

  /** A page that was covered before the change and is on top after it hears of that, and so do the sheets over it. */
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

/** The app's pages, dialogs and sheets. */
export const pages = new PageStack()

export const isFirstRoute = (route: PageRoute) => route === pages.routes[0]
