import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import FrameworkImage from './FrameworkImage.vue'
import { show } from '../views/viewBench'

test('a picture that could not be loaded is asked for again when the phone comes online', async () => {
  const place = show(() => h(FrameworkImage, { path: 'http://127.0.0.1:1/a.png' }))
  const picture = () => place.querySelector('img')
  await expect.poll(picture).toBeNull()
  dispatchEvent(new Event('online'))
  await nextTick()
  expect(picture()).not.toBeNull()
})
