import { defineConfig, devices } from '@playwright/test'
import { chinaTime } from './backend/chinaTime.ts'
import { findChromium } from './scripts/chromium.mjs'

/** Runs the flows against the built app. Each worker serves it on its own port, with its own back end. */
export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 2 : 0,
  reporter: 'list',
  // Long timeouts, so that flows pass on a busy machine.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  use: {
    ...devices['Pixel 7'],
    viewport: { width: 375, height: 812 },
    locale: 'zh-CN',
    timezoneId: chinaTime,
    launchOptions: { executablePath: findChromium() },
    screenshot: 'only-on-failure',
  },
})
