/*
 * Records a short video in the browser and checks that `measure` and the player both find its
 * duration, although the file lacks it.
 */
import { expect, test } from 'vitest'
import { measure } from './mediaElements'
import { createPlayer } from './player'

/** A video recorded in chunks doesn't contain its duration. */
async function record(milliseconds: number) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 64, height: 48 })
  const pen = canvas.getContext('2d')!
  // The canvas stream only delivers a frame when something is painted, so the painting goes on
  // until the recording has ended.
  const painting = setInterval(() => pen.fillRect(0, 0, Math.random() * 64, 48), 30)
  const recorder = new MediaRecorder(canvas.captureStream(), { mimeType: 'video/webm' })
  const pieces: Blob[] = []
  recorder.addEventListener('dataavailable', ({ data }) => pieces.push(data))
  recorder.start(200)
  await new Promise((resolve) => setTimeout(resolve, milliseconds))
  // The recorder hands over its last piece before "stop", so `pieces` is complete after this
  // event.
  const end = new Promise((resolve) => recorder.addEventListener('stop', resolve))
  recorder.stop()
  await end
  clearInterval(painting)
  return URL.createObjectURL(new Blob(pieces, { type: 'video/webm' }))
}

test('finds the duration of a recorded video before it has played', async () => {
  const address = await record(1500)
  const { width, height, seconds } = await measure('video', address)
  expect([width, height]).toEqual([64, 48])
  // The bounds are wide because the recording's length varies. They still rule out 0 and Infinity.
  expect(seconds).toBeGreaterThan(1)
  expect(seconds).toBeLessThan(5)

  const player = createPlayer(address)
  await player.initialise()
  expect(player.state).toMatchObject({ initialised: true, duration: seconds, position: 0 })
  player.dispose()
})
