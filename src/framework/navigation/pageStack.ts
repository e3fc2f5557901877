import { markRaw, shallowReactive, type Component } from 'vue'
import { isJsonMap, type JsonMap } from '@/net/json'
import { shell } from '@/platform/shell'
import { routeLogWriter } from './routeLog'

export type Transition = 'slide' | 'quickSlide' | 'up' | 'fade' | 'sheet' | 'none'

/** One screen of the app by its path. The page is loaded when it is first opened. */
export interface RouteRow {
  path: string
  page: () => Promise<{ default: Component }>
  /** Only for signed-in users. */
  guarded?: boolean
  transition?: Transition
}

export interface RouteInput {
  /** Any value; as a rule a map. */
  arguments?: unknown
  /** Texts that become part of the route's name, as its query. */
  parameters?: Record<string, unknown>
}

interface OpenOptions extends RouteInput {
  /** Opens the page although one of the same name is on top, as a double tap would. */
  duplicates?: boolean
}

type Target = { name: string } & RouteInput
/** Where a request for a route leads instead, if anywhere. */
type Guard = (row: RouteRow, target: Target) => Target | null

interface View {
  name: string
  kind: 'page' | 'overlay'
  transition: Transition
  load: () => Promise<{ default: Component }>
  props?: object
  arguments?: unknown
  guarded?: boolean
}

let lastId = 0

/** A page, dialog or sheet on the stack. Whoever has opened it, or stands on it, holds it by this handle. */
export class PageRoute {
  readonly id = ++lastId
  readonly path: string
  readonly parameters: Record<string, string>
  /** What the route was closed with; nothing when it was left or replaced. */
  readonly result: Promise<unknown>
  /** Asked before the user leaves by a back key; the route stays unless the answer is true. */
  willPop?: () => boolean | Promise<boolean>
  /** How the route leaves the screen. */
  leaves: 'moving' | 'covered' = 'moving'

  private resolve!: (result: unknown) => void
  private readonly visibleAgain = new Set<() => void>()
  private asking = false

  constructor(
    private readonly stack: PageStack,
    readonly view: View,
  ) {
    markRaw(this)
    const [path, query] = view.name.split('?')
    this.path = path
    this.parameters = Object.fromEntries(new URLSearchParams(query))
    this.result = new Promise((resolve) => (this.resolve = resolve))
  }

  get name() {
    return this.view.name
  }

  get isOpen() {
    return this.stack.routes.includes(this)
  }

  /** Everything the route was opened with, whether as arguments or in its name. */
  get input(): JsonMap {
    return { ...this.parameters, ...(isJsonMap(this.view.arguments) ? this.view.arguments : {}) }
  }

  /** Whether the route is what would be opened again, as by a double tap. */
  isFor(name: string, input: unknown) {
    return this.name === name && JSON.stringify(this.view.arguments) === JSON.stringify(input)
  }

  /** One input as a text; "" when it is missing. */
  text(key: string) {
    return String(this.input[key] ?? '')
  }

  /** Does nothing once the route has gone, like everything here. */
  close(result?: unknown) {
    this.stack.remove(this, result)
  }

  /** Opens another page in this one's place. */
  replace(name: string, input: RouteInput = {}) {
    return this.isOpen ? this.stack.put(name, input, this) : Promise.resolve(undefined)
  }

  onVisibleAgain(handler: () => void) {
    this.visibleAgain.add(handler)
    return () => void this.visibleAgain.delete(handler)
  }

  /** Leaves by the back key, unless the route has a reason to stay. */
  async leave() {
    if (this.asking) return
    this.asking = true
    try {
      const leaves = (await this.willPop?.()) ?? true
      if (leaves) this.close()
    } finally {
      this.asking = false
    }
  }

  /** For the stack alone. */
  settle(result: unknown) {
    this.resolve(result)
  }

  becomeVisible() {
    this.visibleAgain.forEach((handler) => handler())
  }
}

export class PageStack {
  /** From the first page up to the one on top. */
  readonly routes = shallowReactive<PageRoute[]>([])
  private rows: RouteRow[] = []
  private guard: Guard = () => null

  install(rows: RouteRow[], guard: Guard) {
    this.rows = rows
    this.guard = guard
  }

  /** Whether the name leads to the page that it says, and not to one above it. */
  knows(name: string) {
    const path = name.split('?')[0].replace(/(.)\/$/, '$1')
    return path === findRow(this.rows, name)?.path
  }

  /** The page on top, whatever dialog or sheet lies over it. */
  get current(): PageRoute | undefined {
    return this.routes.findLast(({ view }) => view.kind === 'page')
  }

  /** Opens a page; gives what it is closed with. */
  open(name: string, options: OpenOptions = {}) {
    const full = withParameters(name, options.parameters)
    if (!options.duplicates && this.current?.isFor(full, options.arguments)) return Promise.resolve(undefined)
    return this.put(full, { arguments: options.arguments })
  }

  /** Lays a dialog or sheet over the page. */
  show(component: Component, props: object = {}, transition: Transition = 'fade') {
    const load = async () => ({ default: component })
    return this.push(new PageRoute(this, { name: '', kind: 'overlay', transition, load, props }))
  }

  /** Closes the page on top, as its back button does. */
  back() {
    return this.routes.at(-1)?.leave()
  }

  /** Closes pages until the one on top is meant. */
  backUntil(isMeant: (route: PageRoute) => boolean) {
    const meant = this.routes.findLastIndex(isMeant)
    const [top, ...covered] = this.routes.slice(Math.max(meant, 0) + 1).reverse()
    covered.forEach((route) => (route.leaves = 'covered'))
    this.change(() => [top, ...covered].forEach((route) => route && this.take(route)))
  }

  /** Closes the pages that are only for signed-in users, and every dialog and sheet. */
  closeGuarded() {
    const top = this.routes.at(-1)
    const guarded = this.routes.filter(({ view }) => view.guarded || view.kind === 'overlay')
    guarded.forEach((route) => (route.leaves = route === top ? 'moving' : 'covered'))
    this.change(() => guarded.forEach((route) => this.take(route)))
  }

  /** For `PageRoute.replace` and `open`. */
  put(name: string, input: RouteInput, replaced?: PageRoute): Promise<unknown> {
    const target = { name: withParameters(name, input.parameters), arguments: input.arguments }
    const row = findRow(this.rows, target.name)
    if (!row) return Promise.resolve(undefined)
    const redirect = this.guard(row, target)
    if (redirect) return this.redirect(redirect, replaced)

    const { transition = 'slide', page: load, guarded } = row
    const first = !this.routes.length
    const route = new PageRoute(this, {
      ...target,
      kind: 'page',
      transition: first ? 'none' : transition,
      load,
      guarded,
    })
    return this.push(route, replaced).result
  }

  private redirect(target: Target, replaced?: PageRoute) {
    const { current } = this
    if (replaced || current?.name !== target.name) return this.put(target.name, target, replaced)
    // The page is there already; it leads on to what was asked for last.
    current.view.arguments = target.arguments
    return Promise.resolve(undefined)
  }

  remove(route: PageRoute, result?: unknown) {
    if (route !== this.routes.at(-1)) route.leaves = 'covered'
    this.change(() => this.take(route, result))
    if (!this.routes.length) void shell.exit()
  }

  private push(route: PageRoute, replaced?: PageRoute) {
    this.change(() => {
      const place = replaced ? this.routes.indexOf(replaced) : this.routes.length
      if (replaced) {
        replaced.leaves = 'covered'
        this.take(replaced)
      }
      this.routes.splice(place, 0, route)
    })
    routeLogWriter(`OPENED ${route.path}`)
    return route
  }

  private take(route: PageRoute, result?: unknown) {
    const place = this.routes.indexOf(route)
    if (place < 0) return
    this.routes.splice(place, 1)
    routeLogWriter(`CLOSED ${route.path}`)
    route.settle(result)
  }

  /** A page that was covered before the change and is on top after it hears of that. */
  private change(make: () => void) {
    const before = [...this.routes]
    const top = this.current
    make()
    const now = this.current
    if (now && now !== top && before.includes(now)) now.becomeVisible()
  }
}

function withParameters(name: string, parameters: Record<string, unknown> = {}) {
  const texts = Object.entries(parameters).map(([key, value]) => [key, String(value ?? '')])
  const query = new URLSearchParams(texts).toString()
  return query ? `${name}${name.includes('?') ? '&' : '?'}${query}` : name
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

/** The app's pages, dialogs and sheets. */
export const pages = new PageStack()

export const isFirstRoute = (route: PageRoute) => route === pages.routes[0]
