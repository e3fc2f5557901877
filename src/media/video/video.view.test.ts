import { beforeEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, nextTick, ref } from 'vue'
import landscape from '../../../backend/media/videos/landscape.webm?url'
import portrait from '../../../backend/media/videos/portrait.webm?url'
import { pages } from '@/framework/navigation/pageStack'
import { showOnPage } from '@/framework/views/testViews'
import { files } from '@/platform/files'
import { shell } from '@/platform/shell'
import { openVideoPlayer } from './openVideoPlayer'
import VideoPlayerCard from './VideoPlayerCard.vue'

declare const phone: { shell: { emit(event: string, value: string): void } }

const turn = ref<number | undefined>()

function showCards() {
  const card = (index: number, address: string) =>
    h(VideoPlayerCard, {
      address,
      playing: turn.value === undefined ? undefined : turn.value === index,
      style: 'height: 300px',
    })
  const cards = () => [card(0, portrait), card(1, landscape)]
  showOnPage()
  pages.install(
    [
      { path: '/cards', page: async () => ({ default: cards }) },
      { path: '/other', page: async () => ({ default: () => '另一页' }) },
    ],
    () => null,
  )
  void pages.open('/cards')
}
const videos = () => [...document.querySelectorAll('video')]
const playing = () => videos().map(({ paused }) => !paused)
const button = (name: string) => page.getByRole('button', { name })

beforeEach(async () => {
  turn.value = 0
  // Browsers block sound until the user has interacted with the page.
  await userEvent.click(document.body)
})

test('pauses at a tap, seeks, and plays on', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  await button('暂停').click()
  expect(playing()).toEqual([false, false])
  await page.getByRole('slider').first().click()
  await expect.poll(() => videos()[0].currentTime).toBeCloseTo(3, 0)
  expect(playing()).toEqual([false, false])
  await button('播放').first().click()
  await expect.poll(playing).toEqual([true, false])
})

test('plays one video at a time', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  turn.value = 1
  await expect.poll(playing).toEqual([false, true])
  await button('播放').click()
  await expect.poll(playing).toEqual([true, false])
})

test('starts a video without `playing` by itself', async () => {
  showOnPage(() => h(VideoPlayerCard, { address: portrait }))
  await expect.poll(playing).toEqual([true])
})

test('pauses a video below another page, and keeps its frame until its own page has gone', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  const [video] = videos()
  void pages.open('/other')
  await expect.poll(playing).toEqual([false, false])
  pages.current?.close()
  await expect.poll(playing).toEqual([true, false])
  pages.current?.close()
  await nextTick()
  expect([playing(), video.getAttribute('src')]).toEqual([[false, false], portrait])
  await expect.poll(videos).toEqual([])
  await expect.poll(() => video.getAttribute('src')).toBeNull()
})

test('stays silent below a page that a notification opens before the app returns, and plays on later', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  phone.shell.emit('lifecycle', 'paused')
  void pages.open('/other')
  await nextTick()
  phone.shell.emit('lifecycle', 'resumed')
  await nextTick()
  expect(playing()).toEqual([false, false])
  pages.current?.close()
  await expect.poll(playing).toEqual([true, false])
})

test('starts a video that loads in the background once the app is back', async () => {
  phone.shell.emit('lifecycle', 'paused')
  showCards()
  await expect.element(page.getByRole('slider').first()).toBeVisible()
  expect(playing()).toEqual([false, false])
  phone.shell.emit('lifecycle', 'resumed')
  await expect.poll(playing).toEqual([true, false])
})

test('leaves full screen when another page opens', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  const showBars = vi.spyOn(shell, 'showBars')
  videos()[0].dispatchEvent(
    new WheelEvent('wheel', { ctrlKey: true, deltaY: -60, bubbles: true, cancelable: true }),
  )
  await expect.poll(() => showBars.mock.lastCall).toEqual([[]])
  void pages.open('/other')
  await expect.poll(() => showBars.mock.lastCall).toEqual([['top', 'bottom']])
})

test('empties the video of a card that is no longer near', async () => {
  const isNear = ref(true)
  showOnPage(() => isNear.value && h(VideoPlayerCard, { address: portrait }))
  await expect.poll(playing).toEqual([true])
  const [video] = videos()
  isNear.value = false
  await expect.poll(videos).toEqual([])
  expect(video.getAttribute('src')).toBeNull()
})

test('toggles full screen with a spread gesture without pausing', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  const [video] = videos()
  const paused = vi.fn()
  video.addEventListener('pause', paused)
  const width = () => video.getBoundingClientRect().height
  const spread = () =>
    video.dispatchEvent(
      new WheelEvent('wheel', { ctrlKey: true, deltaY: -60, bubbles: true, cancelable: true }),
    )

  spread()
  await expect.poll(width).toBe(window.innerHeight)
  await new Promise((resolve) => setTimeout(resolve, 300))
  spread()
  await expect.poll(width).toBe(300)
  await expect.poll(playing).toEqual([true, false])
  expect(paused).not.toHaveBeenCalled()
})

/** With the events that a phone sends. */
function swipe(element: Element, x: number, y: number) {
  const { left, top, width, height } = element.getBoundingClientRect()
  const send = (type: string, share: number) => {
    const place = { clientX: left + width / 2 + x * share, clientY: top + height / 2 + y * share }
    const options = { bubbles: true, cancelable: true }
    element.dispatchEvent(new PointerEvent(`pointer${type}`, { ...options, ...place, pointerId: 1 }))
    if (type === 'move') element.dispatchEvent(new TouchEvent('touchmove', options))
  }
  send('down', 0)
  for (const share of [0.2, 0.6, 1]) send('move', share)
  send('up', 1)
}

test('seeks with a horizontal drag on the bar, and lets a vertical one scroll the page', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  vi.spyOn(Element.prototype, 'setPointerCapture').mockImplementation(() => {})
  const slider = page.getByRole('slider').first()
  await expect.element(slider).toBeInTheDocument()
  const bar = slider.element()
  const [video] = videos()
  const seeked = vi.fn()
  const moved = vi.fn()
  video.addEventListener('seeking', seeked)
  document.body.addEventListener('touchmove', moved)
  swipe(bar, 5, -100)
  expect([seeked.mock.calls.length, moved.mock.calls.length]).toEqual([0, 3])
  swipe(bar, 100, 5)
  await expect.poll(() => seeked.mock.calls.length).toBe(1)
  expect(moved).toHaveBeenCalledTimes(3)
})

test('reloads a broken video after a tap, and when the phone is online again', async () => {
  const response = { path: '/video/portrait', status: 500, times: 2 }
  await fetch('/_test/answer', { method: 'POST', body: JSON.stringify(response) })
  showOnPage(() => h(VideoPlayerCard, { address: '/api/video/portrait', style: 'height: 300px' }))
  const broken = page.getByRole('img', { name: '视频无法播放' })
  await broken.click()
  await expect.element(broken).toBeVisible()
  dispatchEvent(new Event('online'))
  await expect.poll(playing).toEqual([true])
  await expect.element(broken).not.toBeInTheDocument()
})

test('resets a slight zoom', async () => {
  showCards()
  await expect.poll(playing).toEqual([true, false])
  const [video] = videos()
  const scale = () => video.getBoundingClientRect().height / 300
  const spreadBy = (share: number) =>
    video.dispatchEvent(
      new WheelEvent('wheel', { ctrlKey: true, deltaY: -100 * Math.log(1 + share), bubbles: true }),
    )
  for (const [share, stays] of [
    [0.04, 1],
    [0.4, 1.4],
  ]) {
    spreadBy(share)
    await expect.poll(scale).toBeCloseTo(1 + share)
    await new Promise((resolve) => setTimeout(resolve, 300))
    expect(scale()).toBeCloseTo(stays)
  }
})

test('prefers the local file, and shows an error if nothing can be played', async () => {
  showOnPage()
  const sourceOf = async (video: Parameters<typeof openVideoPlayer>[0]) => {
    await openVideoPlayer(video)
    await expect.poll(playing).toEqual([true])
    const { currentSrc } = videos()[0]
    await pages.back()
    await expect.poll(videos).toEqual([])
    return currentSrc
  }
  const localPath = files.add(await (await fetch(portrait)).blob(), 'boat.webm')
  expect(await sourceOf({ localPath, url: landscape })).toMatch(/^blob:/)
  files.remove(localPath)
  expect(await sourceOf({ localPath, url: landscape })).toContain('landscape')

  await openVideoPlayer({ localPath })
  await expect.element(page.getByRole('img', { name: '视频无法播放' })).toBeVisible()
})
