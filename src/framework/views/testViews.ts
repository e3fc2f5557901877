import { createApp, h, type Component, type VNode } from 'vue'
import { expect, onTestFinished } from 'vitest'
import PageStackView from '../navigation/PageStackView.vue'
import { pages } from '../navigation/pageStack'

/**
 * Puts views on an empty page for the time of a test: `show(() => h(ShakeView))`.
 * Such a test is called `NAME.view.test.ts` and runs in a browser.
 */
export function show(render: () => VNode | VNode[]) {
  const place = document.body.appendChild(document.createElement('div'))
  const app = createApp({ render })
  app.mount(place)
  onTestFinished(() => {
    app.unmount()
    place.remove()
  })
  return place
}

/** Puts a view on the only page of the page stack, where it can open sheets and dialogs. */
export function showOnPage(view: Component = () => null) {
  pages.install([{ path: '/', page: async () => ({ default: view }) }], () => null)
  void pages.open('/', { duplicates: true })
  pages.remove(pages.routes.slice(0, -1))
  return show(() => h(PageStackView))
}

/** Waits until something stands where it stood a while ago. */
export async function still(place: () => number | undefined) {
  let before: number | undefined
  const hasMoved = async () => {
    await new Promise(requestAnimationFrame)
    return before !== (before = place())
  }
  await expect.poll(hasMoved, { interval: 200 }).toBe(false)
}
