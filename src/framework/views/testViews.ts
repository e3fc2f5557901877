import { createApp, h, type Component, type VNode } from 'vue'
import { expect, onTestFinished } from 'vitest'
import PageStackView from '../navigation/PageStackView.vue'
import { pages } from '../navigation/pageStack'

/** Only works in a browser, so name the test `NAME.view.test.ts`. */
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

/** The view can open sheets and dialogs. */
export function showOnPage(view: Component = () => null) {
  pages.install([{ path: '/', page: async () => ({ default: view }) }], () => null)
  void pages.open('/', { duplicates: true })
  pages.remove(pages.routes.slice(0, -1))
  return show(() => h(PageStackView))
}

export async function untilStill(place: () => number | undefined) {
  let before: number | undefined
  const hasMoved = async () => {
    await new Promise(requestAnimationFrame)
    return before !== (before = place())
  }
  await expect.poll(hasMoved, { interval: 200 }).toBe(false)
}
