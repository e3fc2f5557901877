import { chromium } from '@playwright/test'
import { findChromium, findProgram } from '../scripts/chromium.mjs'

/** Prefers the full browser: the headless shell does less work per frame than a phone. */
export const launch = () => chromium.launch({ executablePath: findProgram('chromium') ?? findChromium() })

export const newPhone = (browser) =>
  browser.newContext({ viewport: { width: 375, height: 812 }, hasTouch: true })

/** `slowed` is the factor by which the CPU is throttled. */
export async function openPage(phone, { slowed = 1 } = {}) {
  const page = await phone.newPage()
  const devTools = await phone.newCDPSession(page)
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowed })
  return { page, devTools }
}

export async function phonePage(browser) {
  const phone = await newPhone(browser)
  return { ...(await openPage(phone)), close: () => phone.close() }
}

export const median = (numbers) => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)]
