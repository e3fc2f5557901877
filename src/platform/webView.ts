import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import { upgradeInsecureUrl } from './insecureUrls'
import { onPhone, stopper } from './phone'
import { isPreference } from './preferences'
import { standIn } from './standIn'

interface WebViewOptions {
  /** Name of the global object in the pages whose `postMessage` calls `onMessage`. */
  channel: string
  debugging: boolean
}

interface WebViewListener {
  /** Returns whether the view may load the page. */
  onNavigation(address: string, byTap: boolean): boolean
  onProgress(percent: number): void
  /** `title` is empty if the page has none or failed to load. */
  onFinished(title: string): void
  /** The page itself failed to load, not just a picture or script. */
  onError(error: string): void
  onMessage(text: string, origin: string): void
  /** The first address was a file, which the phone's browser opens instead. */
  onFile(): void
}

/** Shows web pages in an element. On a phone they have no access to the app's storage and plugins. */
export interface WebView {
  load(address: string): void
  /** Runs in the page itself, not in its frames. */
  runScript(script: string): void
  canGoBack(): Promise<boolean>
  goBack(): void
  /** Must be hidden while a dialog or another page covers it, because a phone draws it above the app. */
  setVisible(isVisible: boolean): void
  /** Shows a native toast on a phone, where the view covers the app's own toasts. */
  showToast(text: string): void
  dispose(): void
}

export const createWebView: (
  element: HTMLElement,
  options: WebViewOptions,
  listener: WebViewListener,
) => WebView = onPhone ? phoneWebView : browserWebView

/** Only the stand-in back end's pages have a title, a history and the channel. Others deny access. */
function browserWebView(
  element: HTMLElement,
  { channel }: WebViewOptions,
  listener: WebViewListener,
): WebView {
  const frame = element.appendChild(document.createElement('iframe'))
  frame.sandbox.value = 'allow-scripts allow-same-origin allow-forms allow-popups'
  frame.referrerPolicy = 'no-referrer'
  frame.allow = 'autoplay; fullscreen'
  frame.style.cssText = 'width: 100%; height: 100%; border: 0'
  const openPage = () => (frame.contentDocument ? (frame.contentWindow as Window & typeof globalThis) : null)

  frame.addEventListener('load', () => {
    const page = openPage()
    if (page) {
      const postMessage = (text: unknown) => listener.onMessage(String(text), page.location.origin)
      Object.assign(page, { [channel]: { postMessage } })
      page.navigation?.addEventListener('navigate', (event) => {
        const { url, sameDocument } = event.destination
        if (sameDocument || !event.cancelable) return
        if (!listener.onNavigation(url, event.userInitiated)) event.preventDefault()
      })
    }
    listener.onProgress(100)
    listener.onFinished(page?.document.title ?? '')
  })
  const { on } = standIn('webView', {})
  const stopListening = on('error', (error: string) => listener.onError(error))

  return {
    load(address) {
      listener.onProgress(10)
      frame.src = address
    },
    runScript: (script) => void openPage()?.eval(script),
    canGoBack: async () => openPage()?.navigation?.canGoBack ?? false,
    goBack: () => void openPage()?.history.back(),
    setVisible() {},
    showToast() {},
    dispose() {
      stopListening()
      frame.remove()
    },
  }
}

/** Deletes all cookies, and the local data of these origins. */
export const forgetVisits = async (origins: string[]) =>
  onPhone ? native.forget({ origins }) : forgetLocalVisits()

/** The stand-in back end's pages share the local storage with the app. */
function forgetLocalVisits() {
  Object.keys(localStorage)
    .filter((key) => !isPreference(key))
    .forEach((key) => localStorage.removeItem(key))
  const cookies = globalThis.document?.cookie.split('; ') ?? []
  for (const cookie of cookies) document.cookie = `${cookie.split('=')[0]}=; path=/; max-age=0`
}

interface Place {
  left: number
  top: number
  width: number
  height: number
}

type WebPageEvent = { id: number } & (
  | { kind: 'navigation'; address: string; byTap: boolean }
  | { kind: 'progress'; percent: number }
  /** `title` is JSON. */
  | { kind: 'finished'; title: string }
  | { kind: 'error'; error: string }
  | { kind: 'message'; text: string; origin: string }
  | { kind: 'file' }
)

/** Native web views above the app's own. They report navigations instead of following them. */
interface NativeWebPages {
  create(view: { id: number } & WebViewOptions): Promise<void>
  load(page: { id: number; address: string }): Promise<void>
  runScript(script: { id: number; script: string }): Promise<void>
  canGoBack(view: { id: number }): Promise<{ value: boolean }>
  goBack(view: { id: number }): Promise<void>
  /** In CSS pixels. Hides the view if no position is given. */
  place(place: { id: number } & Partial<Place>): Promise<void>
  showToast(toast: { text: string }): Promise<void>
  forget(visits: { origins: string[] }): Promise<void>
  remove(view: { id: number }): Promise<void>
  addListener(event: 'event', handler: (event: WebPageEvent) => void): Promise<PluginListenerHandle>
}

const native = registerPlugin<NativeWebPages>('WebPages')
let lastView = 0

function phoneWebView(element: HTMLElement, options: WebViewOptions, listener: WebViewListener): WebView {
  const id = ++lastView
  let isVisible = true
  const place = () => void native.place({ id, ...(isVisible && placeOf(element)) })

  const load = (address: string) => void native.load({ id, address: upgradeInsecureUrl(address) })

  function handle(event: WebPageEvent) {
    if (event.id !== id) return
    if (event.kind === 'navigation') {
      if (listener.onNavigation(event.address, event.byTap)) load(event.address)
    }
    if (event.kind === 'progress') listener.onProgress(event.percent)
    if (event.kind === 'finished') listener.onFinished(JSON.parse(event.title) ?? '')
    if (event.kind === 'error') listener.onError(event.error)
    if (event.kind === 'message') listener.onMessage(event.text, event.origin)
    if (event.kind === 'file') listener.onFile()
  }
  const stopListening = stopper(native.addListener('event', handle))
  void native.create({ id, ...options })
  const sizes = new ResizeObserver(place)
  sizes.observe(element)

  return {
    load,
    runScript: (script) => void native.runScript({ id, script }),
    canGoBack: async () => (await native.canGoBack({ id })).value,
    goBack: () => void native.goBack({ id }),
    setVisible(visible) {
      isVisible = visible
      place()
    },
    showToast: (text) => void (isVisible && native.showToast({ text })),
    dispose() {
      stopListening()
      sizes.disconnect()
      void native.remove({ id })
    },
  }
}

/** Ignores transforms, so it is right even while the page is still sliding in. */
function placeOf(element: HTMLElement): Place {
  const place = { left: 0, top: 0, width: element.offsetWidth, height: element.offsetHeight }
  for (let part: Element | null = element; part instanceof HTMLElement; part = part.offsetParent) {
    place.left += part.offsetLeft
    place.top += part.offsetTop
  }
  return place
}
