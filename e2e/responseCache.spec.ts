import { expect, test } from '@playwright/test'
import { createServer, type ViteDevServer } from 'vite'

/** No page of the app covers this alone, so the browser runs the module by itself. */
let server: ViteDevServer
test.beforeAll(async () => {
  server = await createServer({ logLevel: 'error', server: { port: 0, hmr: false } })
  await server.listen()
})
test.afterAll(() => server.close())

test('keeps responses in SQLite across a restart, and deletes them at a logout', async ({ page }) => {
  const address = server.resolvedUrls!.local[0]
  const run = (line: string) =>
    page.evaluate(`Promise.all([import('/src/net/cache/responseCache.ts'), import('/src/data/keyValueStore.ts')])
      .then(async ([cache, { KeyValueStore }]) => { await KeyValueStore.open(); ${line} })`)
  const read = "return cache.readCache('/a')"

  await page.goto(`${address}env/`)
  expect(await run(read)).toBeNull()
  await run(`cache.writeCache('{"price":5.0}', '/a'); await new Promise((done) => setTimeout(done, 1000))`)
  expect(await run(read)).toEqual({ price: '5.0' })

  await page.reload()
  await expect.poll(() => run(read)).toEqual({ price: '5.0' })
  // The app may close before the table is cleared.
  await run('cache.clearCache()')
  await page.reload()
  expect(await run(read)).toBeNull()
})
