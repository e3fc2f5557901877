// Measures how fast the app starts, decodes and scrolls, and what its pages leave behind.
import { build, preview } from 'vite'
import { launch } from './browser.mjs'
import { measureDecoding } from './decoding.mjs'
import { measureChat } from './chat.mjs'
import { measureLists } from './lists.mjs'
import { measurePages } from './pages.mjs'
import { measureStartUp } from './startUp.mjs'
import { measureVideos } from './videos.mjs'

const serve = async (options) => {
  const server = await preview({ logLevel: 'warn', preview: { port: 0 }, ...options })
  return { address: `http://localhost:${server.httpServer.address().port}`, close: () => server.close() }
}

const bareBuild = { outDir: '../../dist/bare', emptyOutDir: true }
await build({ mode: 'dev', logLevel: 'warn' })
await build({
  root: 'bench/bare',
  logLevel: 'warn',
  build: bareBuild,
  configFile: 'bench/bare/vite.config.ts',
})

const app = await serve({})
const bare = await serve({ root: 'bench/bare', build: bareBuild, configFile: 'bench/bare/vite.config.ts' })
const browser = await launch()

const measured = [
  ...(await measureStartUp(browser, app.address, bare.address)),
  ...(await measureDecoding()),
  ...(await measureLists(browser, app.address)),
  ...(await measureChat(browser, app.address)),
  ...(await measurePages(browser, app.address)),
  ...(await measureVideos(browser, app.address)),
]
for (const [what, figure, isGood = true] of measured) {
  console.log(`${isGood ? ' ' : '!'} ${String(figure).padStart(14)}  ${what}`)
}

await browser.close()
await Promise.all([app.close(), bare.close()])
process.exitCode = measured.every(([, , isGood = true]) => isGood) ? 0 : 1
