import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { parseEnv } from 'node:util'
import { gzipSync } from 'node:zlib'
import tailwindcss from '@tailwindcss/vite'
import vue from '@vitejs/plugin-vue'
import icons from 'unplugin-icons/vite'
import type { Plugin } from 'vite'
import { playwright } from '@vitest/browser-playwright'
import { defineConfig } from 'vitest/config'
import { backend } from './backend/plugin.ts'
import { findChromium } from './scripts/chromium.mjs'

const path = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** Bundled with the code, because Android's packager skips dotfiles. */
const environments = Object.fromEntries(
  readdirSync('env').map((file) => [
    file.replace('.env.', ''),
    parseEnv(readFileSync(`env/${file}`, 'utf8')),
  ]),
)

/** Bytes of the compressed entry chunk. Code of later screens belongs into chunks loaded with `import()`. */
const firstScreenLimit = 135_000

/**
 * Speeds up the first screen: the browser compiles the whole entry chunk while it downloads, instead of each function
 * when it is called, and paints nothing before it has run.
 */
const fastStart: Plugin = {
  name: 'fast-start',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler: (html) => html.replace('<script type="module"', '$& blocking="render"'),
  },
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const file of Object.values(files)) {
        if (file.type !== 'chunk' || !file.isEntry) continue
        const size = gzipSync(file.code).length
        if (size > firstScreenLimit) this.error(tooMuchAtFirst(size, file.moduleIds))
        file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
      }
    },
  },
}

const tooMuchAtFirst = (size: number, modules: string[]) =>
  [
    `The first screen's code has grown to ${size} bytes. Which of these could come with import()?`,
    ...modules.filter((id) => id.startsWith(path('src')) && !/routes\.ts$/.test(id)),
  ].join('\n')

/**
 * Puts Vant's styles into cascade layers: its element rules and variables below our base layer, its classes below the
 * utility classes. Unlayered styles would override both.
 */
const vantLayers: Plugin = {
  name: 'vant-layers',
  enforce: 'pre',
  transform(code, id) {
    const [, file] = /\/vant\/es\/(.+)\.css(\?.*)?$/.exec(id) ?? []
    if (file === 'style/base') {
      const withClasses = code.replace(/\.van-clearfix.*/s, '} @layer vant {$&')
      return { code: `@layer vant-base {${withClasses}}`, map: null }
    }
    if (file) return { code: `@layer vant {${code}}`, map: null }
  },
}

/** Long timeouts, so that tests pass on a busy machine. */
const patience = {
  testTimeout: 60_000,
  expect: { poll: { timeout: 30_000 } },
  retry: process.env.CI ? 2 : 0,
}

export default defineConfig({
  plugins: [vantLayers, vue(), tailwindcss(), icons({ compiler: 'vue3', scale: 0 }), backend(), fastStart],
  resolve: { alias: { '@': path('src'), '@assets': path('assets') } },
  define: { __ENVIRONMENTS__: JSON.stringify(environments), __VUE_OPTIONS_API__: false },
  build: {
    modulePreload: { polyfill: false },
    // For the chat service's SDK, which is loaded when it is needed.
    chunkSizeWarningLimit: 750,
    rolldownOptions: {
      output: {
        // Class names appear in crash reports and heap snapshots.
        keepNames: true,
      },
    },
  },
  worker: { format: 'es' },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm', 'libheif-js', 'mediabunny'] },
  test: {
    silent: 'passed-only',
    // Vitest ignores this setting in a project.
    browser: { connectTimeout: 300_000 },
    projects: [
      {
        extends: true,
        test: {
          name: 'node',
          include: ['{src,backend}/**/*.test.ts'],
          exclude: ['src/**/*.view.test.ts'],
          setupFiles: 'src/testSetUp.ts',
          ...patience,
        },
      },
      {
        extends: true,
        test: {
          name: 'views',
          include: ['src/**/*.view.test.ts'],
          setupFiles: 'src/style.css',
          ...patience,
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium', viewport: { width: 375, height: 812 } }],
          },
        },
      },
    ],
  },
})
