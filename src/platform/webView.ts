import { onPhone, phoneService } from './phone'
import { standIn } from './standIn'

interface WebViewOptions {
  /** The name under which pages find the object whose `postMessage` reaches `onMessage`. */
  channel: string
  /** Lets developers look into the pages from their computer. */
  debugging: boolean
}

interface WebViewListener {
  /** The page, or a tap on it, leads to another address. Whether the view may go there. */
  onNavigation(address: string): boolean
  onProgress(percent: number): void
  /** The title is empty when the page has none or hasn't come. */
  onFinished(title: string): void
  /** The page, not just a picture or script of it, can't be loaded. */
  onError(error: string): void
  /** The origin is that of the frame which has sent the text. */
  onMessage(text: string, origin: string): void
}

/** Shows web pages in an element. They have nothing of the app: no origin, no storage, no plugins. */
export interface WebView {
  load(address: string): void
  /** In the page itself, not in its frames. */
  runScript(script: string): void
  canGoBack(): Promise<boolean>
  goBack(): void
  /** Hidden while a dialog or another page lies over it. */
  setVisible(isVisible: boolean): void
  dispose(): void
}

export const createWebView: (
  element: HTMLElement,
  options: WebViewOptions,
  listener: WebViewListener,
) => WebView = onPhone ? phoneWebView : browserWebView

/**
 * A frame. The browser tells nothing of a foreign page and lets nobody into it, so only the pages of the local back
 * end have a title, a history and the channel.
 */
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
        if (event.cancelable && !sameDocument && !listener.onNavigation(url)) event.preventDefault()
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
    dispose() {
      stopListening()
      frame.remove()
    },
  }
}

interface Place {
  left: number
  top: number
  width: number
  height: number
}

interface WebViewEvent {
  view: number
  kind: 'navigation' | 'progress' | 'finished' | 'error' | 'message'
  /** The address, percentage, title, error or message. */
  text: string
  origin?: string
}

/** Native web views lie over the app's own one. A step to another address waits until it is loaded from here. */
interface NativeWebViews {
  create(view: number, options: WebViewOptions): Promise<void>
  load(view: number, address: string): Promise<void>
  runScript(view: number, script: string): Promise<void>
  canGoBack(view: number): Promise<boolean>
  goBack(view: number): Promise<void>
  /** In CSS pixels; nowhere hides it. */
  place(view: number, place: Place | null): Promise<void>
  remove(view: number): Promise<void>
  onWebViewEvent(handler: (event: WebViewEvent) => void): () => void
}

let lastView = 0

function phoneWebView(element: HTMLElement, options: WebViewOptions, listener: WebViewListener): WebView {
  const native = phoneService<NativeWebViews>('WebView')
  const view = ++lastView
  let isVisible = true
  const place = () => void native.place(view, isVisible ? placeOf(element) : null)

  const hear: Record<WebViewEvent['kind'], (text: string, origin?: string) => void> = {
    navigation: (address) => listener.onNavigation(address) && void native.load(view, address),
    progress: (percent) => listener.onProgress(Number(percent)),
    finished: (title) => listener.onFinished(title),
    error: (error) => listener.onError(error),
    message: (text, origin = '') => listener.onMessage(text, origin),
  }
  const stopListening = native.onWebViewEvent((event) => {
    if (event.view === view) hear[event.kind](event.text, event.origin)
  })
  void native.create(view, options)
  const sizes = new ResizeObserver(place)
  sizes.observe(element)

  return {
    load: (address) => void native.load(view, address),
    runScript: (script) => void native.runScript(view, script),
    canGoBack: () => native.canGoBack(view),
    goBack: () => void native.goBack(view),
    setVisible(visible) {
      isVisible = visible
      place()
    },
    dispose() {
      stopListening()
      sizes.disconnect()
      void native.remove(view)
    },
  }
}

/** Where the element rests once its page has moved in. */
function placeOf(element: HTMLElement): Place {
  const place = { left: 0, top: 0, width: element.offsetWidth, height: element.offsetHeight }
  for (let part: Element | null = element; part instanceof HTMLElement; part = part.offsetParent) {
    place.left += part.offsetLeft
    place.top += part.offsetTop
  }
  return place
}
