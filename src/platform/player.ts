import { files } from './files'
import { findDuration } from './mediaElements'
import { shell } from './shell'

/** Times are in seconds. */
export interface PlayerState {
  /** Whether the size and duration are known. */
  initialised: boolean
  playing: boolean
  buffering: boolean
  position: number
  duration: number
  buffered: { start: number; end: number }[]
  width: number
  height: number
  error: string | null
}

export interface Player {
  /** The caller inserts this into the page. */
  readonly element: HTMLVideoElement
  initialise(): Promise<void>
  /** Waits for the app's return from the background. Does nothing if the system blocks autoplay with sound. */
  play(): Promise<void>
  /** Returns whether it was playing, or would have played on once the app is back. */
  pause(): boolean
  seek(position: number): void
  setLooping(loops: boolean): void
  readonly state: PlayerState
  onChange(handler: () => void): () => void
  dispose(): void
}

/** Starting another player pauses this one. */
let playing: HTMLVideoElement | null = null

let isAppAway = false
shell.onLifecycle((state) => (isAppAway = state === 'paused'))

const changes = [
  ...['loadedmetadata', 'durationchange', 'timeupdate', 'progress', 'play', 'playing', 'pause'],
  ...['waiting', 'canplay', 'seeking', 'seeked', 'ended', 'error'],
]

export function createPlayer(source: string): Player {
  const element = document.createElement('video')
  element.playsInline = true
  element.preload = 'auto'
  element.src = (source.startsWith('/') && files.addressOf(source)) || source
  element.addEventListener('play', () => {
    if (playing !== element) playing?.pause()
    playing = element
  })

  let isReady = false
  let resumesLater = false
  async function play() {
    if (isAppAway) resumesLater = true
    else await element.play().catch(() => {})
  }
  const stopWatching = shell.onLifecycle((state) => {
    if (state === 'paused') {
      resumesLater = !element.paused
      element.pause()
    } else if (state === 'resumed' && resumesLater) {
      resumesLater = false
      void play()
    }
  })

  return {
    element,
    initialise: () =>
      new Promise((resolve, reject) => {
        element.addEventListener('loadedmetadata', async () => {
          await findDuration(element)
          isReady = true
          resolve()
        })
        element.addEventListener('error', () => reject(new Error('the video can’t be played')))
        element.addEventListener('emptied', () => reject(new Error('the video is no longer wanted')))
      }),
    play,
    pause() {
      // The app may be in the background: a notification opens another page before the app returns.
      const wasPlaying = !element.paused || resumesLater
      resumesLater = false
      element.pause()
      return wasPlaying
    },
    seek: (position) => void (element.currentTime = position),
    setLooping: (loops) => void (element.loop = loops),
    get state() {
      const { buffered, duration, error, readyState, paused } = element
      return {
        initialised: isReady,
        playing: !paused,
        buffering: !paused && readyState < element.HAVE_FUTURE_DATA,
        position: isReady ? element.currentTime : 0,
        duration: Number.isFinite(duration) ? duration : 0,
        buffered: Array.from({ length: buffered.length }, (_, range) => ({
          start: buffered.start(range),
          end: buffered.end(range),
        })),
        width: element.videoWidth,
        height: element.videoHeight,
        error: error && (error.message || `error ${error.code}`),
      }
    },
    onChange(handler) {
      changes.forEach((change) => element.addEventListener(change, handler))
      return () => changes.forEach((change) => element.removeEventListener(change, handler))
    },
    dispose() {
      stopWatching()
      element.pause()
      element.removeAttribute('src')
      element.load()
      element.remove()
      if (playing === element) playing = null
    },
  }
}
