import { markRaw } from 'vue'
import { isJsonMap, type JsonMap } from '@/data/json'
import type { LoadPage } from './pageCode'
import type { PageStack } from './pageStack'
import type { Transition } from './routeTable'

export interface RouteInput {
  /** Any value; as a rule a map. */
  arguments?: unknown
  /** Texts that become part of the route's name, as its query. */
  parameters?: Record<string, unknown>
}

/** What the card that was tapped has shown of a page: it stands there until the page has loaded. */
export interface Preview {
  picture: string | null | undefined
  title: string | null | undefined
}

/** What a route shows, and what it was opened with. */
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

/** A page, dialog or sheet on the stack. Whoever has opened it, or stands on it, holds it by this handle. */
export class PageRoute {
  readonly id = ++lastId
  readonly path: string
  readonly parameters: Record<string, string>
  /** What the route, or one that has replaced it, was closed with; nothing when it was left. */
  readonly result: Promise<unknown>
  /** Asked before the user leaves by a back key; the route stays unless the answer is true. */
  willPop?: () => boolean | Promise<boolean>
  /** Closes only by itself, and pages open beneath it: nothing goes on before the user has answered. */
  isPinned = false
  /** A dialog about neither the page beneath nor the signed-in user: it stays when they go. */
  isIndependent = false
  /** It goes beneath other pages, so it doesn't move. */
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

  /** Another page lies above; a dialog or sheet leaves the page in view. */
  get isCovered() {
    const { routes } = this.stack
    return routes.slice(routes.indexOf(this) + 1).some(({ view }) => view.kind === 'page')
  }

  /** Everything the route was opened with, whether as arguments or in its name. */
  get input(): JsonMap {
    return { ...this.parameters, ...(isJsonMap(this.view.arguments) ? this.view.arguments : {}) }
  }

  /** One input as a text; "" when it is missing. */
  text(key: string) {
    return String(this.input[key] ?? '')
  }

  /** Whether the route is what would be opened again, as by a double tap. */
  isFor(name: string, input: unknown) {
    return this.name === name && JSON.stringify(this.view.arguments ?? {}) === JSON.stringify(input ?? {})
  }

  /** Does nothing once the route has gone, like everything here. */
  close(result?: unknown) {
    this.stack.remove([this], result)
  }

  /** Opens another page in this one's place. */
  replace(name: string, input: RouteInput = {}) {
    return this.stack.open(name, { ...input, inPlaceOf: this, duplicates: true })
  }

  /** Leaves by the back key, unless the route has a reason to stay. */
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

  /** Hears when the page above has gone and this one is on top again. */
  onVisibleAgain(handler: () => void) {
    this.visibleAgain.add(handler)
    return () => void this.visibleAgain.delete(handler)
  }

  // For the stack.

  becomeVisible() {
    this.visibleAgain.forEach((handler) => handler())
  }

  settle(result: unknown) {
    this.resolve(result)
  }
}
