import { App } from '@capacitor/app'
import { registerPlugin } from '@capacitor/core'
import { SplashScreen } from '@capacitor/splash-screen'
import { onPhone, stopper } from './phone'
import { standIn } from './standIn'

interface DisplayMode {
  width: number
  height: number
  refreshRate: number
}
export type Orientation = 'portraitUp' | 'portraitDown' | 'landscapeLeft' | 'landscapeRight'
export type SystemBar = 'top' | 'bottom'
export type Lifecycle = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'
interface BarStyle {
  darkIcons: boolean
  /** The navigation buttons at the bottom. */
  darkButtons: boolean
}
interface Insets {
  top: number
  bottom: number
}

interface Shell {
  displayModes(): Promise<DisplayMode[]>
  activeDisplayMode(): Promise<DisplayMode>
  setDisplayMode(mode: DisplayMode): Promise<void>
  setOrientations(orientations: Orientation[]): Promise<void>
  /** Hides the system bars that aren't listed. */
  showBars(bars: SystemBar[]): Promise<void>
  setBarStyle(style: BarStyle): Promise<void>
  /** Updates `insets`, the heights of the system bars, which overlap the page. */
  measureInsets(): Promise<void>
  insets(): Insets
  onLifecycle(handler: (state: Lifecycle) => void): () => void
  onBackKey(handler: () => void): () => void
  exit(): Promise<void>
}

const service = onPhone ? phoneWindow() : browserWindow()

let splashHolds = 0

export const shell = {
  ...service,
  holdSplash() {
    splashHolds++
  },
  releaseSplash() {
    splashHolds = Math.max(0, splashHolds - 1)
    if (splashHolds) return
    document.getElementById('splash')?.remove()
    if (onPhone) void SplashScreen.hide()
  },
}

function browserWindow(): Shell {
  const { state, respond, on, emit } = standIn('shell', {
    displayModes: [{ width: 1080, height: 2400, refreshRate: 60 }] as DisplayMode[],
    displayMode: null as DisplayMode | null,
    insets: { top: 0, bottom: 0 } as Insets,
  })
  globalThis.document?.addEventListener('visibilitychange', () =>
    emit('lifecycle', document.visibilityState === 'visible' ? 'resumed' : 'paused'),
  )
  return {
    displayModes: () => respond('displayModes', () => state.displayModes),
    activeDisplayMode: () => respond('activeDisplayMode', () => state.displayMode ?? state.displayModes[0]),
    setDisplayMode: async (mode) => void (state.displayMode = mode),
    setOrientations: async () => {},
    showBars: async () => {},
    setBarStyle: async () => {},
    measureInsets: async () => {},
    insets: () => state.insets,
    onLifecycle: (handler) => on('lifecycle', handler),
    onBackKey(handler) {
      if (!isBackButtonTaken) takeOverBackButton(() => emit('backKey'))
      isBackButtonTaken = true
      return on('backKey', handler)
    },
    exit: () => respond('exit', () => location.replace('about:blank')),
  }
}

let isBackButtonTaken = false

/** Number of quick presses that are recognised before the page has returned to its last entry. */
const backEntries = 5

/** A page only notices the back button when it leaves a history entry, so this adds some. */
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

interface NativeMode extends DisplayMode {
  id: number
}

interface NativeDisplay {
  modes(): Promise<{ modes: NativeMode[]; active: NativeMode }>
  setMode(mode: { id: number }): Promise<void>
  setOrientation(orientation: { isLying: boolean }): Promise<void>
  showBars(bars: Record<SystemBar, boolean>): Promise<void>
  setBarStyle(style: BarStyle): Promise<void>
  insets(): Promise<Insets>
}

function phoneWindow(): Shell {
  const display = registerPlugin<NativeDisplay>('Display')
  let insets = { top: 0, bottom: 0 }
  return {
    displayModes: async () => (await display.modes()).modes,
    activeDisplayMode: async () => (await display.modes()).active,
    setDisplayMode: (mode) => display.setMode({ id: (mode as NativeMode).id }),
    setOrientations: (orientations) =>
      display.setOrientation({ isLying: orientations.every((way) => way.startsWith('landscape')) }),
    showBars: (bars) => display.showBars({ top: bars.includes('top'), bottom: bars.includes('bottom') }),
    setBarStyle: (style) => display.setBarStyle(style),
    measureInsets: async () => void (insets = await display.insets()),
    insets: () => insets,
    onLifecycle(handler) {
      let isAway = document.hidden
      return stopper(
        App.addListener('appStateChange', ({ isActive }) => {
          // Closing a system dialog also reports an active app, although it was never inactive.
          if (isActive !== isAway) return
          isAway = !isActive
          handler(isActive ? 'resumed' : 'paused')
        }),
      )
    },
    onBackKey: (handler) => stopper(App.addListener('backButton', () => handler())),
    exit: () => App.exitApp(),
  }
}
