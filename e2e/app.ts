import type { AddressInfo } from 'node:net'
import { test as base, expect, type Browser, type Locator, type Page } from '@playwright/test'
import { preview } from 'vite'
import type { ReceivedRequest, ScriptedAnswer } from '../backend/server.ts'
import { signIn, skipGreetings } from '../scripts/signIn.mjs'

/** The running app, as a person and a test's script see it. */
export class App {
  constructor(
    readonly page: Page,
    private readonly address: string,
  ) {}

  /** Opens the app, on one of its pages where a path is given. */
  async open(path = '') {
    await this.page.goto(`/?${new URLSearchParams(path && { link: `vorneluser://page${path}` })}`)
    // The first page is there, and what listens for links.
    await this.page.waitForFunction(() => (globalThis as { phone?: { links?: object } }).phone?.links)
  }

  signIn = (mobile?: string) => signIn(this.page, this.address, mobile)

  answer = (data: ScriptedAnswer) => this.page.request.post('/_test/answer', { data })

  async requests(path: string): Promise<ReceivedRequest[]> {
    return (await this.page.request.get('/_test/requests', { params: { path } })).json()
  }

  /** Waits until something in view stands still. Playwright's own clicks scroll a target that moves, and with it the tabs. */
  still = (target: Locator) =>
    expect(async () => {
      const before = await target.boundingBox()
      await this.page.waitForTimeout(100)
      expect(await target.boundingBox()).toEqual(before)
      await expect(target).toBeInViewport({ ratio: 1, timeout: 100 })
    }).toPass()

  /** Taps where the finger would, once that stands still. */
  async tap(target: Locator) {
    await this.settled()
    await this.still(target)
    const { x, y, width, height } = (await target.boundingBox())!
    await this.page.mouse.click(x + width / 2, y + height / 2)
  }

  /**
   * Taps a button again and again, as an impatient finger does, whatever lies over it meanwhile; but not another page,
   * which a slow machine would take for a new tap.
   */
  async hammer(button: Locator) {
    await button.click({ trial: true })
    const { x, y } = (await button.boundingBox())!
    const place = await button.elementHandle()
    const isThere = () =>
      place!.evaluate((place) => place.isConnected && !place.closest('.covered, .route-leave-active'))
    for (let tap = 0; tap < 5 && (await isThere()); tap++) {
      await this.page.touchscreen.tap(x + 20, y + 20)
      await this.page.waitForTimeout(200)
    }
  }

  /** Puts pictures from the album into the form on top. */
  async addPictures(count: number) {
    const pictures = this.top.getByRole('button', { name: /^照片\d/ })
    const before = await pictures.count()
    const photo = { name: 'IMG_1.png', mimeType: 'image/png', buffer: await this.page.screenshot() }
    const choosing = this.page.waitForEvent('filechooser')
    await this.top.getByRole('button', { name: '添加' }).click()
    await this.page.getByRole('button', { name: '相册' }).click()
    await (await choosing).setFiles(Array(count).fill(photo))
    await expect(pictures).toHaveCount(before + count)
  }

  /** A page that has just come takes no touches. Mouse moves and what is tapped in a frame don't wait for that. */
  settled = () => expect(this.page.locator('.settling')).toHaveCount(0)

  /** Runs a line against `window.phone`. */
  phone = (line: string) => this.page.evaluate(line)

  /**
   * Scripts services before the app asks anything of them, at each start: `{ weChat: "weChat.installed = false" }`.
   */
  phoneAtStart = (lines: Record<string, string>) =>
    this.page.addInitScript((lines) => {
      const whenSet = (object: object, name: string, handle: (value: object) => void) =>
        Object.defineProperty(object, name, {
          configurable: true,
          set(value) {
            Object.defineProperty(object, name, { value, enumerable: true })
            handle(value)
          },
        })
      // Later the page's policy lets no text become code.
      const scripts = Object.entries(lines).map(([name, line]) => [name, new Function(name, line)] as const)
      whenSet(globalThis, 'phone', (phone) => {
        for (const [name, script] of scripts) whenSet(phone, name, script as never)
      })
    }, lines)

  /** The page on top. */
  get top() {
    return this.page.locator('.page:not(.route-leave-active)').last()
  }
}

async function useApp(page: Page, address: string, use: (app: App) => Promise<void>) {
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  // The page's own policy must keep nothing of the app from working. Handlers in markup are never the app's.
  await page.addInitScript(() =>
    addEventListener('securitypolicyviolation', ({ violatedDirective, blockedURI }) => {
      if (violatedDirective !== 'script-src-attr')
        reportError(new Error(`${violatedDirective} forbids ${blockedURI}`))
    }),
  )
  // Else Playwright scrolls a list to get at what takes no touches yet, and the tap comes while that moves.
  await page.addLocatorHandler(page.locator('.settling:not(.covered)').first(), async () => {})
  await use(new App(page, address))
  expect(errors, 'errors that nothing in the app has handled').toEqual([])
}

interface Fixtures {
  app: App
  /** A second person beside whoever uses `app`: 13900000000, signed in on a phone of their own. */
  neighbour: App
  /** A third one: 13700000000. */
  friend: App
  isFirstRun: boolean
}

/** After `app`, which makes the world new. */
const personWith =
  (mobile: string) =>
  async (
    { app: _, browser, address }: { app: App; browser: Browser; address: string },
    use: (person: App) => Promise<void>,
  ) => {
    const context = await browser.newContext()
    await useApp(await context.newPage(), address, async (person) => {
      await person.signIn(mobile)
      await use(person)
    })
    await context.close()
  }

export const test = base.extend<Fixtures, { address: string }>({
  isFirstRun: [false, { option: true }],
  address: [
    async ({}, use) => {
      const server = await preview({ logLevel: 'error', preview: { port: 0 } })
      await use(`http://localhost:${(server.httpServer.address() as AddressInfo).port}`)
      await server.close()
    },
    { scope: 'worker' },
  ],
  baseURL: ({ address }, use) => use(address),
  app: async ({ page, address, isFirstRun }, use) => {
    await page.request.post('/_test/reset')
    if (!isFirstRun) await skipGreetings(page)
    await useApp(page, address, use)
  },
  neighbour: personWith('13900000000'),
  friend: personWith('13700000000'),
})

export { expect }
