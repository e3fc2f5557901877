import type { App } from './app'

export const message = (app: App, text: string) => app.top.getByRole('article').filter({ hasText: text })

export async function say(app: App, text: string) {
  await app.top.getByLabel('消息', { exact: true }).fill(text)
  await app.top.getByRole('button', { name: '发送', exact: true }).click()
}

export async function sendPicture(app: App) {
  const choosing = app.page.waitForEvent('filechooser')
  // The button ignores taps for half a second after it has appeared.
  await app.top.getByLabel('更多').click({ delay: 600 })
  await app.top.getByRole('button', { name: '相册' }).click()
  const photo = { name: '早餐.png', mimeType: 'image/png', buffer: await app.page.screenshot() }
  await (await choosing).setFiles(photo)
}
