import { files } from './files'
import { asFile, record } from './recording'

export interface VoiceRecording {
  path: string
  seconds: number
}

export class VoiceRecorder {
  private readonly since = performance.now()
  private readonly recording: ReturnType<typeof record>

  private constructor(private readonly sound: MediaStream) {
    this.recording = record(sound, ['audio/mp4', 'audio/webm'])
  }

  static async open() {
    return new VoiceRecorder(await navigator.mediaDevices.getUserMedia({ audio: true }))
  }

  get seconds() {
    return (performance.now() - this.since) / 1000
  }

  async finish(): Promise<VoiceRecording> {
    const { seconds } = this
    const recorded = this.recording.stop()
    this.cancel()
    const file = asFile(await recorded, 'voice')
    return { path: files.add(file, file.name), seconds }
  }

  cancel() {
    this.sound.getTracks().forEach((track) => track.stop())
  }
}
