import { standIn } from './standIn'

export type ScannerError = 'failed' | 'permissionDenied' | 'unsupported'

interface ScannerOptions {
  /** Side of the central square in which codes are detected, as a share of the element's width. */
  windowShare: number
  onDetect: (text: string) => void
  onError: (error: ScannerError) => void
}

const readingInterval = 150
/** In pixels. Enough for a code that fills a third of the window, and fast on slow phones. */
const readingSize = 480

const { on } = standIn('scanner', {})

export function openScanner(element: HTMLElement, { windowShare, onDetect, onError }: ScannerOptions) {
  const video = element.appendChild(document.createElement('video'))
  video.muted = video.playsInline = true
  video.style.cssText = 'width: 100%; height: 100%; object-fit: cover'
  const stops: (() => void)[] = [on('detect', onDetect), on('error', onError)]
  let isStopped = false

  async function start() {
    const stream = await openCamera()
    stops.push(() => stream.getTracks().forEach((track) => track.stop()))
    const { default: readCode } = await import('jsqr')
    video.srcObject = stream
    await video.play()
    const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
    context.canvas.width = context.canvas.height = readingSize
    const reading = setInterval(() => {
      const { data } = drawWindow(context, video, windowShare)
      const code = readCode(data, readingSize, readingSize, { inversionAttempts: 'dontInvert' })
      if (code?.data) onDetect(code.data)
    }, readingInterval)
    stops.push(() => clearInterval(reading))
  }

  function stop() {
    isStopped = true
    stops.splice(0).forEach((end) => end())
    video.remove()
  }

  start()
    .catch((error) => {
      console.warn(error)
      if (!isStopped) onError(kindOf(error))
    })
    // `stop` may have been called before the camera had started.
    .finally(() => isStopped && stop())
  return { stop }
}

const openCamera = () => {
  if (!navigator.mediaDevices) throw new DOMException('', 'NotSupportedError')
  const video = { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } }
  return navigator.mediaDevices.getUserMedia({ video })
}

function kindOf({ name }: Error): ScannerError {
  if (name === 'NotAllowedError') return 'permissionDenied'
  return name === 'NotFoundError' || name === 'NotSupportedError' ? 'unsupported' : 'failed'
}

/** The video covers the element, so its edges are cut off. */
function drawWindow(context: CanvasRenderingContext2D, video: HTMLVideoElement, windowShare: number) {
  const { videoWidth, videoHeight, offsetWidth, offsetHeight } = video
  const scale = Math.max(offsetWidth / videoWidth, offsetHeight / videoHeight)
  const side = (windowShare * offsetWidth) / scale
  const [left, top] = [(videoWidth - side) / 2, (videoHeight - side) / 2]
  context.drawImage(video, left, top, side, side, 0, 0, readingSize, readingSize)
  return context.getImageData(0, 0, readingSize, readingSize)
}
