import { App } from '@capacitor/app'
import { SplashScreen } from '@capacitor/splash-screen'
import { StatusBar, Style } from '@capacitor/status-bar'
import { onPhone, phoneService, stopper } from './phone'
import { standIn } from './standIn'

export interface DisplayMode {
  width: number
  height: number
  refreshRate: number
}
export type Orientation = 'portraitUp' | 'portraitDown' | 'landscapeLeft' | 'landscapeRight'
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
}

interface Shell extends Display {
  setBarStyle(style: BarStyle): Promise<void>
  insets(): Insets
  onLifecycle(handler: (state: Lifecycle) => void): () => void
  onBackKey(handler: () => void): () => void
  exit(): Promise<void>
}

const window = onPhone ? phoneWindow() : browserWindow()

let splashHolds = 0

/** The window around the pages: first frame, screen, system bars, the app's life. */
export const shell = {
  ...window,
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
    setBarStyle: async () => {},
    insets: () => state.insets,
    onLifecycle: (handler) => on('lifecycle', handler),
    onBackKey(handler) {
      takeOverBackButton(() => emit('backKey'))
      return on('backKey', handler)
    },
    exit: () => answer('exit', () => location.replace('about:blank')),
  }
}

let backButtonTaken = false

/**
 * The browser's back button has to leave an entry to be heard, so the page keeps a second one in front and
 * returns to it after each press.
 */
function takeOverBackButton(pressed: () => void) {
  if (backButtonTaken) return
  backButtonTaken = true
  if (history.state !== 'front') history.pushState('front', '')
  globalThis.addEventListener('popstate', () => {
    if (history.state === 'front') return
    history.forward()
    pressed()
  })
}

function phoneWindow(): Shell {
  const display = phoneService<Display>('Display')
  return {
    displayModes: () => display.displayModes(),
    activeDisplayMode: () => display.activeDisplayMode(),
    setDisplayMode: (mode) => display.setDisplayMode(mode),
    setOrientations: (orientations) => display.setOrientations(orientations),
    async setBarStyle({ statusBarColor, darkIcons }) {
      if (statusBarColor) await StatusBar.setBackgroundColor({ color: statusBarColor })
      if (darkIcons !== undefined) await StatusBar.setStyle({ style: darkIcons ? Style.Light : Style.Dark })
    },
    insets: safeArea,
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
