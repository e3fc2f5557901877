import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import sample from '../../../backend/media/videos/portrait.webm?url'
import { showOnPage } from '@/framework/views/testViews'
import { toasts } from '@/framework/overlays/testToasts'
import { files } from '@/platform/files'
import { permissions } from '@/platform/permissions'
import type { VoiceRecording } from '@/platform/voiceRecorder'
import { useVoicePlayer } from './useVoicePlayer'
import { useVoiceRecorder } from './useVoiceRecorder'

declare const phone: { shell: { emit(event: string, value: string): void } }

function hum() {
  const context = new AudioContext()
  const tone = context.createOscillator()
  const microphone = context.createMediaStreamDestination()
  tone.connect(microphone)
  tone.start()
  return microphone.stream
}

let sound: MediaStream
let recorded: VoiceRecording[]
let recorder: ReturnType<typeof useVoiceRecorder>
let player: ReturnType<typeof useVoicePlayer>
const isListening = () => sound.getTracks().some(({ readyState }) => readyState === 'live')

beforeEach(async () => {
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  await userEvent.click(document.body)
  sound = hum()
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockImplementation(async () => sound)
  recorded = []
  showOnPage({
    setup() {
      recorder = useVoiceRecorder((voice) => recorded.push(voice))
      player = useVoicePlayer()
      return () => null
    },
  })
  await expect.poll(() => recorder).toBeDefined()
})

test('records a message and plays it', async () => {
  const before = performance.now()
  await recorder.start()
  expect(recorder.isRecording).toBe(true)
  await expect.poll(() => recorder.seconds).toBeGreaterThan(1.2)
  await recorder.finish()
  const elapsed = (performance.now() - before) / 1000
  expect(isListening()).toBe(false)
  const [{ path, seconds }] = recorded
  expect(seconds).toBeGreaterThan(1.2)
  expect(seconds).toBeLessThan(elapsed)
  expect(files.read(path).size).toBeGreaterThan(1000)

  await player.toggle(path)
  expect(player.playing).toBe(path)
  await expect.poll(() => player.playing).toBeNull()
  await player.toggle('/missing.m4a')
  expect([player.playing, toasts]).toEqual([null, ['语音无法播放']])
})

test('ends a message when the user leaves the app', async () => {
  await player.toggle(sample)
  expect(player.playing).toBe(sample)
  phone.shell.emit('lifecycle', 'paused')
  await expect.poll(() => player.playing, { timeout: 3000 }).toBeNull()
})

test.each<[string, () => unknown, string[]]>([
  ['is too short', () => recorder.finish(), ['说话时间太短']],
  ['is cancelled', () => recorder.cancel(), []],
  ['is interrupted', () => phone.shell.emit('lifecycle', 'paused'), []],
])('discards a message that %s, and releases the microphone', async (_what, end, expected) => {
  await recorder.start()
  await end()
  expect([recorder.isRecording, isListening(), recorded]).toEqual([false, false, []])
  expect(toasts).toEqual(expected)
})

test('records nothing if the user lets go before the microphone is ready', async () => {
  const starting = recorder.start()
  await recorder.finish()
  await starting
  expect([recorder.isRecording, recorded]).toEqual([false, []])
})
