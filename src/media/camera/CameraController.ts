/*
 * Runs the camera page: it opens a stream, takes pictures or records from it, and holds one result
 * until that is dropped or used. Opening and recording are asynchronous, so the state is checked
 * again after waiting, and the background and the page's closing both release the camera.
 */
import { markRaw } from 'vue'
import { BaseController } from '@/framework/controllers/BaseController'
import { reportError } from '@/framework/reportError'
import { CameraStream } from '@/platform/cameraStream'
import { shell } from '@/platform/shell'

const shortestVideo = 1000

/** The page closes with the captured file. */
export class CameraController extends BaseController {
  /** In seconds. 0 allows only pictures. */
  longestVideo = 0
  stream: CameraStream | null = null
  hasFailed = false
  isRecording = false
  taken: { file: File; address: string } | null = null

  private isAway = false
  private recordingSince: number | null = null
  private limit?: ReturnType<typeof setTimeout>
  private stopListening?: () => void

  /** Releases the camera while the app is in the background. */
  override onInit() {
    this.stopListening = shell.onLifecycle((state) => {
      if (state !== 'paused' && state !== 'resumed') return
      this.isAway = state === 'paused'
      if (this.isAway) this.turnOff()
      else void this.turnOn()
    })
  }

  override onReady() {
    void this.turnOn()
  }

  async turnOn() {
    if (this.stream) return
    this.hasFailed = false
    try {
      const stream = await CameraStream.open(this.longestVideo > 0)
      // While the camera was opening, the page may have closed, the app may have gone to the
      // background, or another call may have delivered a stream. The new stream would then have no
      // owner, so it is closed here.
      if (!this.page.isOpen || this.isAway || this.stream) return stream.close()
      this.stream = markRaw(stream)
      stream.onEnd(() => {
        this.turnOff()
        void this.turnOn()
      })
    } catch (error) {
      reportError(error)
      this.hasFailed = true
    }
  }

  private turnOff() {
    this.stopRecording().catch(reportError)
    this.stream?.close()
    this.stream = null
  }

  async takePicture() {
    this.keep(await this.stream!.takePicture())
  }

  startRecording() {
    if (!this.longestVideo || !this.stream || this.isRecording) return
    this.stream.startRecording()
    this.isRecording = true
    this.recordingSince = performance.now()
    // `longestVideo` is in seconds, the timer in milliseconds: 2 becomes 2000.
    this.limit = setTimeout(() => this.stopRecording(), this.longestVideo * 1000)
  }

  async stopRecording() {
    const { recordingSince: since, stream } = this
    if (since === null) return
    // Cleared before the first wait, so a second call, such as the timer's after the user's,
    // returns early.
    this.recordingSince = null
    clearTimeout(this.limit)
    const missing = shortestVideo - (performance.now() - since)
    // A recording stopped after 300 ms runs on for another 700.
    if (missing > 0) await new Promise((resolve) => setTimeout(resolve, missing))
    this.keep(await stream!.stopRecording())
    this.isRecording = false
  }

  private keep(file: File) {
    this.drop()
    if (this.page.isOpen) this.taken = { file, address: URL.createObjectURL(file) }
  }

  drop() {
    if (this.taken) URL.revokeObjectURL(this.taken.address)
    this.taken = null
  }

  use() {
    this.page.close(this.taken?.file)
  }

  override onClose() {
    this.stopListening?.()
    clearTimeout(this.limit)
    this.stream?.close()
    this.drop()
  }
}
