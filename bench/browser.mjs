import { chromium } from '@playwright/test'
import { findChromium } from '../scripts/chromium.mjs'

export const launch = () => chromium.launch({ executablePath: findChromium() })

/** A page as on a phone; `slowed` is how many times slower its processor is. */
export async function phonePage(browser, { slowed = 1 } = {}) {
  const context = await browser.newContext({ viewport: { width: 375, height: 812 }, hasTouch: true })
  const page = await context.newPage()
  const devTools = await context.newCDPSession(page)
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowed })
  return { page, devTools, close: () => context.close() }
}

export const median = (numbers) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)]
