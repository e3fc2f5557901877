import { markRaw } from 'vue'
import { BaseController } from '@/framework/controllers/BaseController'
import { CameraStream } from '@/platform/cameraStream'

const shortestRecording = 1000
export const longestRecording = 15_000

/** The app's own camera page: it closes with the picture or video that was taken. */
export class CameraController extends BaseController {
  mayRecord = false
  stream: CameraStream | null = null
  isRecording = false
  /** The picture or video that was just taken, and an address to show it. */
  taken: { file: File; address: string } | null = null
  private recordingSince: number | null = null
  private limit?: ReturnType<typeof setTimeout>

  protected override async load() {
    const stream = await CameraStream.open(this.mayRecord)
    if (!this.page.isOpen) return stream.close()
    this.stream?.close()
    this.stream = markRaw(stream)
  }

  async takePicture() {
    this.keep(await this.stream!.takePicture())
  }

  startRecording() {
    if (!this.mayRecord || !this.stream || this.isRecording) return
    this.stream.startRecording()
    this.isRecording = true
    this.recordingSince = performance.now()
    this.limit = setTimeout(() => this.stopRecording(), longestRecording)
  }

  async stopRecording() {
    const since = this.recordingSince
    if (since === null) return
    this.recordingSince = null
    clearTimeout(this.limit)
    const missing = shortestRecording - (performance.now() - since)
    if (missing > 0) await new Promise((resolve) => setTimeout(resolve, missing))
    this.keep(await this.stream!.stopRecording())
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
    clearTimeout(this.limit)
    this.stream?.close()
    this.drop()
  }
}
