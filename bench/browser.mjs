import { chromium } from '@playwright/test'
import { findChromium, findProgram } from '../scripts/chromium.mjs'

/** The whole browser, if there is one: the tests' smaller one does less for each frame than a phone. */
export const launch = () => chromium.launch({ executablePath: findProgram('chromium') ?? findChromium() })

/** A phone that has never been used. */
export const newPhone = (browser) =>
  browser.newContext({ viewport: { width: 375, height: 812 }, hasTouch: true })

/** A page on a phone; `slowed` is how many times slower its processor is. */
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
