/*
 * Loads real and unreachable pictures in a browser and checks what is visible at each stage: the
 * grey background or a preview before loading, the fade, and the fallback after a failure. The
 * class `loaded` marks the end of loading, so the tests wait for it before they look.
 */
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import emptyPicture from '@assets/images/ic_empty.svg?url&no-inline'
import AvatarImage from './AvatarImage.vue'
import FrameworkImage from './FrameworkImage.vue'
import { show } from '../views/testViews'

test('retries a failed picture when the phone is online again', async () => {
  const place = show(() => h(FrameworkImage, { path: 'http://127.0.0.1:1/a.png' }))
  const picture = () => place.querySelector('img')
  // A failed picture is taken out of the page, which is how the test notices the failure.
  await expect.poll(picture).toBeNull()
  dispatchEvent(new Event('online'))
  await nextTick()
  expect(picture()).not.toBeNull()
})

test('keeps the grey background until the picture has faded in', async () => {
  const place = show(() =>
    h(FrameworkImage, { path: new URL(emptyPicture, location.href).href }),
  ).firstElementChild!
  const look = () => [
    getComputedStyle(place).backgroundColor,
    getComputedStyle(place.firstElementChild!).opacity,
  ]
  const [grey] = look()
  // The observer reports the class as soon as it is set, early enough to catch the transitions
  // before they have run.
  await new Promise<void>((resolve) =>
    new MutationObserver(() => place.matches('.loaded') && resolve()).observe(place, { attributes: true }),
  )
  const changes = place.getAnimations({ subtree: true })
  for (const change of changes) {
    change.pause()
    // Stopped at 590 ms, the picture is nearly opaque while the background is still the original
    // grey. If the grey went earlier, what lies behind would shine through the half-faded picture.
    change.currentTime = 590
  }
  expect(look()).toEqual([grey, expect.stringMatching(/^0\.9/)])
  // Finishing the transitions by hand saves waiting for them.
  changes.forEach((change) => change.finish())
  expect(look()).toEqual([expect.not.stringContaining(grey), '1'])
})

test('shows the small version of a picture until the large one has loaded', async () => {
  const path = `${location.origin}/api/picture/800x400-pond?w=800&h=400`
  // The small version has the same path, but a query that asks for a width in place of the
  // original one.
  const small = `url("${location.origin}/api/picture/800x400-pond?imageView2/2/w/`
  const onCard = show(() => h(FrameworkImage, { path, width: 100 }))
  // The card must have loaded its small version first, because only then can the page use it as a
  // preview.
  await expect.poll(() => onCard.querySelector('.loaded')).not.toBeNull()
  const onPage = show(() => h(FrameworkImage, { path })).firstElementChild!
  expect(getComputedStyle(onPage).backgroundImage).toContain(small)
  // The preview is only the background; the image itself asks for the full address.
  expect(onPage.querySelector('img')!.src).toBe(path)
})

// A preview left in place would show through the transparent parts for good.
test('removes the preview behind a transparent picture', async () => {
  const before = `${location.origin}/api/picture/800x400-pond`
  const path = new URL(emptyPicture, location.href).href
  const place = show(() => h(FrameworkImage, { path, before })).firstElementChild!
  const beneath = () => getComputedStyle(place).backgroundImage
  expect(beneath()).toContain(before)
  await expect.poll(beneath).toBe('none')
  expect(place.matches('.loaded')).toBe(true)
})

test('shows a cached picture without fading, even if the page is measured meanwhile', async () => {
  const path = `${location.origin}/api/picture/800x400-cat`
  const first = show(() => h(FrameworkImage, { path }))
  await expect.poll(() => first.querySelector('.loaded')).not.toBeNull()
  // Reading a width forces a layout while the picture is being mounted. If it were mounted
  // transparent, that would fix the start of a fade, and the opacity below would be under 1.
  const measure = () => void first.nextElementSibling!.clientWidth
  const again = show(() => h('div', { onVnodeMounted: measure }, h(FrameworkImage, { path })))
  await nextTick()
  expect(getComputedStyle(again.querySelector('img')!).opacity).toBe('1')
})

test('shows the default avatar if the user’s fails to load', async () => {
  const place = show(() => h(AvatarImage, { path: 'http://127.0.0.1:1/a.png' }))
  // The fallback counts as loaded as well, so the wait ends with the default picture's address.
  await expect.poll(() => place.querySelector('.loaded img')?.getAttribute('src')).toContain('avatar')
})
