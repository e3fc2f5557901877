import path from 'node:path'
import { expect, test, type App } from './app'

const save = '/v2/feed/status/save'
const text = (app: App) => app.top.getByPlaceholder('分享你的美好瞬间')

async function writePost(app: App) {
  await app.signIn()
  await app.open('/postsPublish')
  await text(app).fill('江边日出')
  await app.addPictures(1)
}

test('keeps a post after failures, publishes it once and shows it first in 关注', async ({ app, page }) => {
  await app.signIn()
  await app.open()
  await page.getByRole('button', { name: '发布', exact: true }).click()
  await page.getByRole('button', { name: '发布动态' }).click()
  await expect(app.top.getByRole('button', { name: '阳台上的小菜园，第三周' })).toBeVisible()
  await app.top.getByRole('button', { name: '发布动态' }).click()

  await app.top.getByPlaceholder('添加标题').fill('江边日出')
  await text(app).focus()
  const keyboard = await page.context().newCDPSession(page)
  await page.keyboard.type('早起 #')
  await keyboard.send('Input.imeSetComposition', { text: 'chun', selectionStart: 4, selectionEnd: 4 })
  await keyboard.send('Input.insertText', { text: '春天' })
  await app.top.getByRole('button', { name: '#春天来了' }).last().click()
  await expect(text(app)).toHaveValue('早起 #春天来了 ')
  await app.top.getByRole('button', { name: '完成' }).click()
  await app.addPictures(2)

  const publish = app.top.getByRole('button', { name: '发布', exact: true })
  await app.answer({ path: '/qiniu/', status: 400 })
  await publish.click()
  await expect(page.getByText('上传失败')).toBeVisible()
  // Buttons ignore a second tap within half a second.
  await page.waitForTimeout(600)
  await app.answer({ path: save, drop: true })
  await publish.click()
  await expect.poll(async () => (await app.requests(save)).length).toBe(1)
  await expect(publish).toHaveAttribute('aria-busy', 'false')
  await expect(text(app)).toHaveValue('早起 #春天来了 ')

  await app.answer({ path: save, delay: 800 })
  await publish.dblclick()
  await page.goBack()
  const first = app.top.getByRole('article').first()
  await expect(first).toContainText('江边日出')
  await expect(app.top.getByRole('tab', { name: '关注' })).toHaveAttribute('aria-selected', 'true')
  expect(await app.requests(save)).toHaveLength(2)

  await app.open()
  await app.top.getByRole('tab', { name: '关注' }).click()
  await expect(first).toContainText('江边日出')
})

test('restores an edited draft after the phone has closed the app, and saves it', async ({ app, page }) => {
  await app.signIn()
  await app.open('/postsPublish?id=draft1')
  await expect(text(app)).toHaveValue(/薄荷长疯了/)
  await text(app).fill('送薄荷')
  await app.phone("phone.shell.emit('lifecycle', 'paused')")

  await app.open('/postsDraft')
  await app.top.getByRole('button', { name: '阳台上的小菜园，第三周' }).click()
  await expect(text(app)).toHaveValue('送薄荷')
  await page.goBack()
  await page.getByRole('button', { name: '再想想' }).click()
  await app.top.getByRole('button', { name: '存草稿' }).click()
  await expect(page.getByText('保存成功')).toBeVisible()

  await app.top.getByRole('button', { name: '删除' }).first().click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('article')).toHaveCount(1)
})

test('keeps a post during a sign-in, and asks before the user leaves the login page', async ({
  app,
  page,
}) => {
  await writePost(app)
  await app.answer({ path: save, body: { code: 407, message: '' } })
  await app.answer({ path: '/v2/user/refreshToken', body: { code: 401, message: '' } })
  await app.top.getByRole('button', { name: '发布', exact: true }).click()

  const mobile = app.top.getByPlaceholder('请输入手机号')
  await mobile.fill('13800000000')
  await app.top.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '再想想' }).click()
  await app.top.getByPlaceholder('请输入验证码').fill('123456')
  await app.top.getByRole('checkbox').click()
  await app.top.getByRole('button', { name: '登录/注册' }).click()
  await expect(text(app)).toHaveValue('江边日出')
})

test('leaves the page open that a notification has opened while a post is being published', async ({
  app,
  page,
}) => {
  await writePost(app)
  await app.answer({ path: save, delay: 4000 })
  await app.top.getByRole('button', { name: '发布', exact: true }).click()
  await expect(page.getByText('发布中...')).toBeVisible()

  await app.phone(
    "phone.links.emit('link', 'vorneluser://page/chatConversationDetail?conversationID=c2c_n2')",
  )
  const message = app.top.getByLabel('消息', { exact: true })
  await message.click()
  await message.fill('在吗')
  await expect(page.getByText('发布中...')).toBeHidden()
  await expect(page.getByText('发布成功')).toBeVisible()
  await expect(message).toHaveValue('在吗')
  await app.top.getByLabel('返回').click()
  await expect(app.top.getByRole('tab', { name: '关注' })).toBeVisible()
})

test('converts HEIC photos to JPEG', async ({ app, page }) => {
  await app.signIn()
  await app.open('/postsPublish')
  const choosing = page.waitForEvent('filechooser')
  await app.top.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  await (await choosing).setFiles('e2e/photo.heic')
  await expect(app.top.getByRole('button', { name: '照片1' })).toBeVisible()
  await app.top.getByRole('button', { name: '发布', exact: true }).click()
  await expect.poll(() => app.requests(save)).toHaveLength(1)
  const [{ body }] = await app.requests(save)
  expect(body.medias).toMatch(/\.jpg\?w=48&h=32$/)
  const picture = await page.request.get(String(body.medias))
  expect(picture.headers()['content-type']).toBe('image/jpeg')
})

test('receives a photo even after a garbage collection', async ({ app, page }) => {
  await app.signIn()
  await app.open('/postsPublish')
  // Playwright's own file chooser would keep the input element alive.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Page.enable')
  await browser.send('Page.setInterceptFileChooserDialog', { enabled: true })
  const choosing = new Promise<{ backendNodeId?: number }>((resolve) =>
    browser.once('Page.fileChooserOpened', resolve),
  )
  await app.top.getByRole('button', { name: '添加' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  const { backendNodeId } = await choosing
  await browser.send('HeapProfiler.collectGarbage')
  await browser.send('DOM.setFileInputFiles', { backendNodeId, files: [path.resolve('e2e/photo.heic')] })
  await expect(app.top.getByRole('button', { name: '照片1' })).toBeVisible()
})
