import { expect, test } from 'vitest'
import { compressVideo } from './compressVideo'
import { files } from './files'
import { measure } from './mediaElements'

const settings = { onProgress: () => {}, signal: new AbortController().signal }

async function record() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 480 })
  const pen = canvas.getContext('2d')!
  const paint = () => {
    // Noise makes the file as large as that of a camera.
    const grain = pen.createImageData(640, 480)
    for (let at = 0; at < grain.data.length; at++) grain.data[at] = at % 4 === 3 ? 255 : Math.random() * 60
    pen.putImageData(grain, 0, 0)
  }
  const painting = setInterval(paint, 30)
  const recorder = new MediaRecorder(canvas.captureStream(), { videoBitsPerSecond: 20_000_000 })
  const recorded = new Promise<Blob>((resolve) =>
    recorder.addEventListener('dataavailable', ({ data }) => resolve(data)),
  )
  recorder.start()
  setTimeout(() => recorder.stop(), 1500)
  const video = await recorded
  clearInterval(painting)
  return video
}

test('makes a smaller copy of a video', async () => {
  const video = await record()
  const path = files.add(video, 'film.webm')
  const { seconds } = await measure('video', files.addressOf(path)!)
  const copy = await compressVideo(path, settings)
  expect(files.read(copy!).size).toBeLessThan(video.size / 2)
  expect(await measure('video', files.addressOf(copy!)!)).toEqual({
    width: 640,
    height: 480,
    seconds: expect.closeTo(seconds, 0),
  })
})

test('makes no copy of an unreadable video', async () => {
  expect(await compressVideo(files.add(new Blob(['?']), 'film.mp4'), settings)).toBeNull()
})
