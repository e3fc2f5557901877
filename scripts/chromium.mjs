import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** Chromium without a window system: tests take half the time and memory. */
export const headlessShell = 'chromium-headless-shell'
const names = [headlessShell, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

export const findProgram = (name) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find((file) => existsSync(file))

/** Undefined without a Chromium on PATH. */
export const findChromium = () => names.map(findProgram).find(Boolean)
