import { markRaw } from 'vue'
import { isJsonMap, type JsonMap } from '@/data/json'
import type { LoadPage } from './pageCode'
import type { PageStack } from './pageStack'
import type { Transition } from './routeTable'

export interface RouteInput {
  arguments?: unknown
  /** Added to the route's name as a query, so all values become strings. */
  parameters?: Record<string, unknown>
}

/** From the tapped card. Shown until the page has loaded. */
export interface Preview {
  picture: string | null | undefined
  title: string | null | undefined
}

interface View {
  name: string
  kind: 'page' | 'overlay'
  transition: Transition
  load: LoadPage
  props?: object
  arguments?: unknown
  preview?: Preview
  guarded?: boolean
}

let lastId = 0

/** An open page, dialog or sheet. */
export class PageRoute {
  readonly id = ++lastId
  readonly path: string
  readonly parameters: Record<string, string>
  /** What the route, or one that has replaced it, was closed with. Undefined if the user went back. */
  readonly result: Promise<unknown>
  /** Resolves once the route has closed and is no longer visible. */
  readonly gone: Promise<void>
  /** Return false to stay. */
  willPop?: () => boolean | Promise<boolean>
  /** Each closes a panel within the page, and returns false if it wasn't open. */
  readonly panelClosers = new Set<() => boolean>()
  /** Stays on top until it closes itself. Other pages open beneath it. */
  isPinned = false
  /** Stays when the page beneath closes or the user signs out. */
  isIndependent = false
  /** Closes beneath other pages, without an animation. */
  leavesUnseen = false

  private resolve!: (result: unknown) => void
  private readonly visibleAgain = new Set<() => void>()
  private isAsking = false

  constructor(
    private readonly stack: PageStack,
    readonly view: View,
  ) {
    markRaw(this)
    const [path, query] = view.name.split('?')
    this.path = path
    this.parameters = Object.fromEntries(new URLSearchParams(query))
    this.result = new Promise((resolve) => (this.resolve = resolve))
    this.gone = new Promise((resolve) => (this.vanish = resolve))
  }

  get name() {
    return this.view.name
  }

  get isOpen() {
    return this.stack.routes.includes(this)
  }

  get isOnTop() {
    return this.stack.routes.at(-1) === this
  }

  /** Dialogs and sheets above don't count. */
  get isCovered() {
    const { routes } = this.stack
    return routes.slice(routes.indexOf(this) + 1).some(({ view }) => view.kind === 'page')
  }

  get input(): JsonMap {
    return { ...this.parameters, ...(isJsonMap(this.view.arguments) ? this.view.arguments : {}) }
  }

  text(key: string) {
    return String(this.input[key] ?? '')
  }

  isFor(name: string, input: unknown) {
    return this.name === name && JSON.stringify(this.view.arguments ?? {}) === JSON.stringify(input ?? {})
  }

  close(result?: unknown) {
    this.stack.remove([this], result)
  }

  replace(name: string, input: RouteInput = {}) {
    return this.stack.open(name, { ...input, inPlaceOf: this, duplicates: true })
  }

  async leave() {
    if (this.isAsking) return
    this.isAsking = true
    try {
      const leaves = (await this.willPop?.()) ?? true
      if (leaves) this.close()
    } finally {
      this.isAsking = false
    }
  }

  onVisibleAgain(handler: () => void) {
    this.visibleAgain.add(handler)
    return () => void this.visibleAgain.delete(handler)
  }

  // Called by the stack.

  vanish!: () => void

  becomeVisible() {
    this.visibleAgain.forEach((handler) => handler())
  }

  settle(result: unknown) {
    this.resolve(result)
  }
}
