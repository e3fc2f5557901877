export const frameDrawn = () =>
  new Promise((resolve) => (globalThis.requestAnimationFrame ?? setTimeout)(() => setTimeout(resolve)))

let shown: Promise<unknown> = Promise.resolve()

/** Work that the first screen doesn't need waits for `shown`, so that it doesn't delay that screen. */
export const firstScreen = {
  get shown() {
    return shown
  },
  /** `shown` resolves once the content is drawn, or after half a second, and `forTheRest` has settled. */
  waitsFor(content: Promise<unknown>, forTheRest: Promise<unknown>) {
    const timeout = new Promise((resolve) => setTimeout(resolve, 500))
    const idle = () => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 500 }))
    shown = Promise.race([content.catch(() => {}), timeout])
      .then(frameDrawn)
      .then(idle)
      .then(() => forTheRest)
  },
}
