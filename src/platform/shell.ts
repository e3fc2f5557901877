import { App } from '@capacitor/app'
import { SplashScreen } from '@capacitor/splash-screen'
import { StatusBar, Style } from '@capacitor/status-bar'
import { TextZoom } from '@capacitor/text-zoom'
import { onPhone, phoneService, stopper } from './phone'
import { standIn } from './standIn'

export interface DisplayMode {
  width: number
  height: number
  refreshRate: number
}
export type Orientation = 'portraitUp' | 'portraitDown' | 'landscapeLeft' | 'landscapeRight'
export type SystemBar = 'top' | 'bottom'
export type Lifecycle = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'
export interface BarStyle {
  statusBarColor?: string
  /** Dark icons, for a light page. */
  darkIcons?: boolean
  navigationBarColor?: string
}
export interface Insets {
  top: number
  bottom: number
}

interface Display {
  displayModes(): Promise<DisplayMode[]>
  activeDisplayMode(): Promise<DisplayMode>
  setDisplayMode(mode: DisplayMode): Promise<void>
  setOrientations(orientations: Orientation[]): Promise<void>
  /** The system bars that are to be seen. */
  showBars(bars: SystemBar[]): Promise<void>
}

interface Shell extends Display {
  setBarStyle(style: BarStyle): Promise<void>
  /** Keeps the texts at the design's size, whatever font size the phone has. */
  fixTextSize(): Promise<void>
  insets(): Insets
  onLifecycle(handler: (state: Lifecycle) => void): () => void
  onBackKey(handler: () => void): () => void
  exit(): Promise<void>
}

const service = onPhone ? phoneWindow() : browserWindow()

let splashHolds = 0

/** The window around the pages: first frame, screen, system bars, the app's life. */
export const shell = {
  ...service,
  holdSplash() {
    splashHolds++
  },
  /** The splash screen goes when every hold is released. */
  releaseSplash() {
    splashHolds = Math.max(0, splashHolds - 1)
    if (splashHolds) return
    document.getElementById('splash')?.remove()
    if (onPhone) void SplashScreen.hide()
  },
}

function browserWindow(): Shell {
  const { state, answer, on, emit } = standIn('shell', {
    displayModes: [{ width: 1080, height: 2400, refreshRate: 60 }] as DisplayMode[],
    displayMode: null as DisplayMode | null,
    insets: { top: 0, bottom: 0 } as Insets,
  })
  globalThis.document?.addEventListener('visibilitychange', () =>
    emit('lifecycle', document.visibilityState === 'visible' ? 'resumed' : 'paused'),
  )
  return {
    displayModes: () => answer('displayModes', () => state.displayModes),
    activeDisplayMode: () => answer('activeDisplayMode', () => state.displayMode ?? state.displayModes[0]),
    setDisplayMode: async (mode) => void (state.displayMode = mode),
    setOrientations: async () => {},
    showBars: async () => {},
    setBarStyle: async () => {},
    fixTextSize: async () => {},
    insets: () => state.insets,
    onLifecycle: (handler) => on('lifecycle', handler),
    onBackKey(handler) {
      if (!isBackButtonTaken) takeOverBackButton(() => emit('backKey'))
      isBackButtonTaken = true
      return on('backKey', handler)
    },
    exit: () => answer('exit', () => location.replace('about:blank')),
  }
}

let isBackButtonTaken = false

/** As many presses as come faster than the page can return to its last entry. */
const backEntries = 5

/**
 * The browser's back button has to leave an entry of the history to be heard, so the page keeps some in front
 * and returns to the last one when the presses are over.
 */
function takeOverBackButton(pressed: () => void) {
  let returning: ReturnType<typeof setTimeout> | undefined
  const entry = () => Number(history.state ?? 0)
  for (let next = entry() + 1; next <= backEntries; next++) history.pushState(next, '')
  globalThis.addEventListener('popstate', () => {
    if (entry() === backEntries) return
    pressed()
    clearTimeout(returning)
    returning = setTimeout(() => history.go(backEntries - entry()), 100)
  })
}

function phoneWindow(): Shell {
  const display = phoneService<Display>('Display')
  /** Older web views know of display cutouts only, not of the status bar that lies over them. */
  let statusBarHeight = 0
  return {
    displayModes: () => display.displayModes(),
    activeDisplayMode: () => display.activeDisplayMode(),
    setDisplayMode: (mode) => display.setDisplayMode(mode),
    setOrientations: (orientations) => display.setOrientations(orientations),
    showBars: (bars) => display.showBars(bars),
    async setBarStyle({ statusBarColor, darkIcons }) {
      if (statusBarColor) await StatusBar.setBackgroundColor({ color: statusBarColor })
      if (darkIcons !== undefined) await StatusBar.setStyle({ style: darkIcons ? Style.Light : Style.Dark })
      statusBarHeight = (await StatusBar.getInfo()).height
    },
    fixTextSize: () => TextZoom.set({ value: 1 }),
    insets() {
      const { top, bottom } = safeArea()
      return { top: Math.max(top, statusBarHeight), bottom }
    },
    onLifecycle: (handler) =>
      stopper(App.addListener('appStateChange', ({ isActive }) => handler(isActive ? 'resumed' : 'paused'))),
    onBackKey: (handler) => stopper(App.addListener('backButton', () => handler())),
    exit: () => App.exitApp(),
  }
}

function safeArea(): Insets {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding-top:env(safe-area-inset-top);padding-bottom:env(safe-area-inset-bottom)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}
