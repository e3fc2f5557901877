import { createApp, type VNode } from 'vue'
import { onTestFinished } from 'vitest'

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
