import type { AddressInfo } from 'node:net'
import { test as base, expect, type Browser, type Locator, type Page } from '@playwright/test'
import { preview } from 'vite'
import type { ReceivedRequest, ScriptedAnswer } from '../backend/server.ts'
import { signIn, skipGreetings } from '../scripts/signIn.mjs'

/** Pages, sheets and dialogs that ignore touches, because they move or have just appeared. */
const changing = '.settling:not(.covered), .route-enter-active, .route-leave-active'

export class App {
  constructor(
    readonly page: Page,
    private readonly address: string,
  ) {}

  /** Opens the app, and the page at `path` if there is one. */
  async open(path = '') {
    await this.page.goto(`/?${new URLSearchParams(path && { link: `vorneluser://page${path}` })}`)
    // Set once the first page is shown and the app handles links.
    await this.page.waitForFunction(() => (globalThis as { phone?: { links?: object } }).phone?.links)
  }

  signIn = (mobile?: string) => signIn(this.page, this.address, mobile)

  answer = (data: ScriptedAnswer) => this.page.request.post('/_test/answer', { data })

  async requests(path: string): Promise<ReceivedRequest[]> {
    return (await this.page.request.get('/_test/requests', { params: { path } })).json()
  }

  /** Waits until an element stops moving. Playwright's own clicks scroll a moving target, and the tabs with it. */
  still = (target: Locator) =>
    expect(async () => {
      const before = await target.boundingBox()
      await this.page.waitForTimeout(100)
      expect(await target.boundingBox()).toEqual(before)
      await expect(target).toBeInViewport({ ratio: 1, timeout: 100 })
    }).toPass()

  /** Taps the centre of an element once it stands still. */
  async tap(target: Locator) {
    await this.settled()
    await this.still(target)
    const { x, y, width, height } = (await target.boundingBox())!
    await this.page.mouse.click(x + width / 2, y + height / 2)
  }

  /** Taps a button several times, even if something covers it, until its page closes. */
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

  /** For mouse moves and taps within an iframe. Other actions wait by themselves. */
  settled = () => expect(this.page.locator(changing)).toHaveCount(0)

  /** Evaluates a line of code that uses `window.phone`. */
  phone = (line: string) => this.page.evaluate(line)

  /** Runs code as soon as a service exists, at every start: `{ weChat: "weChat.installed = false" }`. */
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
      // The page's security policy forbids this later.
      const scripts = Object.entries(lines).map(([name, line]) => [name, new Function(name, line)] as const)
      whenSet(globalThis, 'phone', (phone) => {
        for (const [name, script] of scripts) whenSet(phone, name, script as never)
      })
    }, lines)

  get top() {
    return this.page.locator('.page:not(.route-leave-active)').last()
  }
}

async function useApp(page: Page, address: string, use: (app: App) => Promise<void>) {
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  // The security policy must not block anything of the app. Inline event handlers never belong to the app.
  await page.addInitScript(() =>
    addEventListener('securitypolicyviolation', ({ violatedDirective, blockedURI }) => {
      if (violatedDirective !== 'script-src-attr')
        reportError(new Error(`${violatedDirective} forbids ${blockedURI}`))
    }),
  )
  // Otherwise Playwright scrolls the lists and tabs of a page that slides or ignores touches, and taps while they move.
  await page.addLocatorHandler(page.locator(changing).first(), async () => {})
  await use(new App(page, address))
  expect(errors, 'unhandled errors of the app').toEqual([])
}

interface Fixtures {
  app: App
  /** A second user, 13900000000, who is signed in on another phone. */
  neighbour: App
  /** A third user, 13700000000. */
  friend: App
  isFirstRun: boolean
}

/** Depends on `app`, which resets the sample world. */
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
