import { expect, test, type App } from './app'

const field = (app: App) => app.page.getByRole('dialog').getByRole('textbox')

/** Writes into the field above the keyboard, and sends with the enter key. */
async function write(app: App, text: string) {
  await field(app).fill(text)
  await field(app).press('Enter')
}

test('keeps a comment that couldn’t be sent, then shows, replies to and removes it', async ({
  app,
  page,
}) => {
  await app.signIn()
  await app.open()
  const card = page.locator('[role=tabpanel]:not([inert]) article').filter({ hasText: '河边的樱花' })
  await card.getByRole('button', { name: '河边的樱花' }).click()
  await app.settled()
  const { top } = app
  const count = top.getByRole('button', { name: /条评论$/ })
  const before = parseInt((await count.getAttribute('aria-label'))!)
  const counts = (number: number) => expect(count).toHaveAttribute('aria-label', `${number} 条评论`)

  const comment = '/v1/feed/comment/comment'
  await app.answer({ path: comment, body: { code: 500, message: '操作太频繁' } })
  await top.getByRole('button', { name: '我来说两句' }).click()
  await write(app, '明天去看')
  await expect(page.getByText('操作太频繁')).toBeVisible()
  await counts(before)
  await top.getByRole('button', { name: '我来说两句' }).click()
  await expect(field(app)).toHaveValue('明天去看')
  await field(app).press('Enter')

  const own = top.getByRole('listitem').filter({ hasText: '明天去看' })
  await expect(own).toBeInViewport()
  await counts(before + 1)
  await own.getByRole('button', { name: '明天去看' }).click()
  await write(app, '带上相机')
  await expect(own).toContainText('许知夏：带上相机')
  await counts(before + 2)

  // Replies have a page of their own. Changes there show up here.
  await own.getByRole('button', { name: '带上相机' }).click()
  await app.top.getByRole('button', { name: '我来说两句' }).click()
  await write(app, '还有三脚架')
  await expect(app.top.getByText('还有三脚架')).toBeVisible()
  await page.goBack()
  await expect(own).toContainText('还有三脚架')
  await counts(before + 3)

  await own.getByRole('button', { name: '删除评论' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await expect(own).toHaveCount(0)
  await counts(before)
})

test('closes the page of a removed post, and updates the list', async ({ app, page }) => {
  await app.signIn()
  await app.open('/myPosts')
  const posts = app.top.getByRole('article')
  await expect(app.top.getByText(/已发布 [1-9]/)).toBeVisible()
  await expect(posts.first()).toBeVisible()
  const before = await posts.count()
  await posts.first().getByRole('button').first().click()
  await app.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('dialog').getByText('删除').click()
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await expect(posts).toHaveCount(before - 1)
  await expect(app.top.getByText(`已发布 ${before - 1}`)).toBeVisible()
})

test('plays the video in view, and keeps at most three in the page', async ({ app, page }) => {
  await app.open('/mediaListPage?id=10091')
  const inView = app.top.locator('.snap-y > :not([inert])')
  const title = inView.getByRole('heading')
  await expect(title).toHaveText('猫咪第一次见到雪')
  await page.mouse.move(180, 300)
  for (let video = 0; video < 5; video++) {
    const before = await inView.evaluate((item) => [...item.parentElement!.children].indexOf(item))
    await page.mouse.wheel(0, 700)
    await expect
      .poll(() => inView.evaluate((item) => [...item.parentElement!.children].indexOf(item)))
      .toBe(before + 1)
    await expect
      .poll(() => inView.locator('video').evaluate((video: HTMLVideoElement) => video.paused))
      .toBe(false)
    expect(await page.locator('video').count()).toBeLessThanOrEqual(3)
  }
  await inView.getByRole('button', { name: /条评论$/ }).click()
  await expect(page.getByRole('dialog').getByText(/^共\d+条评论$/)).toBeVisible()
})
