import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** Chromium without its windows: the tests need half the time and memory there. */
export const headlessShell = 'chromium-headless-shell'
const names = [headlessShell, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

export const findProgram = (name) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find((file) => existsSync(file))

/** The Chromium on PATH, if there is one. */
export const findChromium = () => names.map(findProgram).find(Boolean)
