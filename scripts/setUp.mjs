// Installs missing packages and, with --browser, a Chromium for the tests.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { findChromium, findProgram, headlessShell } from './chromium.mjs'

const run = (command, ...args) => {
  const { status } = spawnSync(command, args, { stdio: 'inherit' })
  return status === 0
}
const changedAt = (file) => (existsSync(file) ? statSync(file).mtimeMs : 0)

if (changedAt('node_modules/.package-lock.json') < changedAt('package-lock.json')) {
  if (!run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel', 'error')) process.exit(1)
}

if (process.argv.includes('--browser')) {
  const isThere =
    findProgram(headlessShell) ||
    (process.getuid?.() === 0 &&
      run('apt-get', 'update') &&
      run('apt-get', 'install', '-y', headlessShell)) ||
    findChromium() ||
    (await hasOwnChromium()) ||
    run('npx', 'playwright', 'install', 'chromium')
  if (!isThere) process.exit(1)
}

/** Whether Playwright has downloaded a Chromium. */
async function hasOwnChromium() {
  const { chromium } = await import('@playwright/test')
  return existsSync(chromium.executablePath())
}
