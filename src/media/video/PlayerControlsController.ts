import { markRaw } from 'vue'
import type { PageRoute } from '@/framework/navigation/pageRoute'
import { pages } from '@/framework/navigation/pageStack'
import { reportError } from '@/framework/reportError'
import { createPlayer, type Player, type PlayerState } from '@/platform/player'
import { shell, type Orientation, type SystemBar } from '@/platform/shell'
import FullScreenVideo from './FullScreenVideo.vue'

const shownAfter = 200
const hiddenAfter = 3000
const fullScreenSettles = 300

const upright: Orientation[] = ['portraitUp', 'portraitDown']
const lying: Orientation[] = ['landscapeLeft', 'landscapeRight']

/** `useVideo` creates and closes it. */
export class PlayerControlsController {
  player: Player | null = null
  state: PlayerState | null = null
  hasFailed = false
  controlsHidden = true
  /** In seconds, while the user drags the progress bar. */
  heldPosition: number | null = null
  fullScreen: PageRoute | null = null

  private sources: string[] = []
  private playsAfterHold = false
  private timer?: ReturnType<typeof setTimeout>

  /** Cards loop the video and can zoom in. Pages play it once. */
  constructor(readonly kind: 'card' | 'page') {}

  get isWaiting() {
    return !this.state?.initialised || this.state.buffering
  }

  async open(sources: string[]): Promise<boolean> {
    this.release()
    this.sources = sources
    this.hasFailed = false
    for (const source of sources) {
      const player = markRaw(createPlayer(source))
      this.player = player
      player.setLooping(this.kind === 'card')
      player.onChange(() => this.player === player && (this.state = player.state))
      const isReady = await player.initialise().then(
        () => true,
        () => false,
      )
      if (this.player !== player) return false
      if (isReady) {
        this.state = player.state
        this.after(shownAfter, () => this.showControls())
        return true
      }
      this.release()
    }
    this.hasFailed = true
    return false
  }

  get isBroken() {
    return this.hasFailed || !!this.state?.error
  }

  async reopen() {
    const position = this.state?.position ?? 0
    const isReady = await this.open(this.sources)
    if (isReady) this.player?.seek(position)
    return isReady
  }

  async retry() {
    if (await this.reopen()) void this.player?.play()
  }

  private release() {
    const { player } = this
    this.player = this.state = null
    player?.dispose()
  }

  close() {
    clearTimeout(this.timer)
    this.fullScreen?.close()
    this.release()
  }

  private after(time: number, action: () => void) {
    clearTimeout(this.timer)
    this.timer = setTimeout(action, time)
  }

  showControls() {
    this.controlsHidden = false
    this.after(hiddenAfter, () => (this.controlsHidden = true))
  }

  playOrPause() {
    if (this.state?.playing) {
      clearTimeout(this.timer)
      this.controlsHidden = false
      this.player?.pause()
    } else {
      this.showControls()
      void this.player?.play()
    }
  }

  /** Pauses the video until `letGo`. */
  hold(position: number) {
    if (this.heldPosition === null) {
      this.playsAfterHold = !!this.state?.playing
      this.player?.pause()
    }
    clearTimeout(this.timer)
    this.heldPosition = position
  }

  letGo() {
    if (this.heldPosition === null) return
    this.player?.seek(this.heldPosition)
    if (this.playsAfterHold) void this.player?.play()
    this.heldPosition = null
    this.after(hiddenAfter, () => (this.controlsHidden = true))
  }

  async toggleFullScreen() {
    this.controlsHidden = true
    this.after(fullScreenSettles, () => this.showControls())
    if (this.fullScreen) return this.fullScreen.close()

    const { width = 0, height = 0 } = this.state ?? {}
    const orientations = [...(width <= height ? upright : []), ...(width >= height ? lying : [])]
    this.fullScreen = pages.show(FullScreenVideo, { video: this })
    await this.useScreen([], orientations)
    await this.fullScreen.result
    this.fullScreen = null
    await this.useScreen(['top', 'bottom'], [...upright, ...lying])
  }

  private useScreen(bars: SystemBar[], orientations: Orientation[]) {
    return Promise.all([shell.showBars(bars), shell.setOrientations(orientations)]).catch(reportError)
  }
}
