import { asFile, record } from './recording'

const wanted = { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } }
const videoTypes = ['video/mp4;codecs=avc1', 'video/mp4', 'video/webm']

export class CameraStream {
  private recording?: ReturnType<typeof record>

  private constructor(readonly media: MediaStream) {}

  static async open(withSound: boolean) {
    const { mediaDevices } = navigator
    const silent = () => mediaDevices.getUserMedia({ video: wanted })
    const media = withSound
      ? mediaDevices.getUserMedia({ video: wanted, audio: true }).catch(silent)
      : silent()
    return new CameraStream(await media)
  }

  /** Called when the system takes the camera away. */
  onEnd(handler: () => void) {
    this.media.getVideoTracks()[0].addEventListener('ended', handler)
  }

  async takePicture() {
    return asFile(await this.takePhoto().catch(() => frameOf(this.media)), 'camera')
  }

  /** Uses the camera's full resolution, unlike the stream. Not every web view or camera supports this. */
  private async takePhoto() {
    const capture = new ImageCapture(this.media.getVideoTracks()[0])
    const { imageWidth, imageHeight } = await capture.getPhotoCapabilities()
    const largest = { imageWidth: imageWidth?.max, imageHeight: imageHeight?.max }
    // Some cameras reject an explicit size.
    return capture.takePhoto(largest).catch(() => capture.takePhoto())
  }

  startRecording() {
    this.recording = record(this.media, videoTypes)
  }

  async stopRecording() {
    return asFile(await this.recording!.stop(), 'camera')
  }

  close() {
    this.media.getTracks().forEach((track) => track.stop())
  }
}

async function frameOf(media: MediaStream) {
  const video = Object.assign(document.createElement('video'), { srcObject: media, muted: true })
  await video.play()
  const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight)
  canvas.getContext('2d')!.drawImage(video, 0, 0)
  video.pause()
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 })
}
