/** The frame that comes next has been drawn. */
export const frameDrawn = () =>
  new Promise((resolve) => (globalThis.requestAnimationFrame ?? setTimeout)(() => setTimeout(resolve)))

let shown: Promise<unknown> = Promise.resolve()

/**
 * People open the app for what its first screen shows. Whatever that does without waits for `shown`, and so takes
 * no time from it.
 */
export const firstScreen = {
  get shown() {
    return shown
  },
  /**
   * Keeps everything else back until what the first screen waits for has come and is drawn, but not for long; and until
   * there is what only the rest needs.
   */
  waitsFor(content: Promise<unknown>, forTheRest: Promise<unknown>) {
    const longest = new Promise((resolve) => setTimeout(resolve, 500))
    const idle = () => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 500 }))
    shown = Promise.race([content.catch(() => {}), longest])
      .then(frameDrawn)
      .then(idle)
      .then(() => forTheRest)
  },
}
