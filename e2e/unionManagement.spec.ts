import { readFileSync } from 'node:fs'
import { expect, test } from './app'

const video = readFileSync(new URL('../backend/media/videos/portrait.webm', import.meta.url))
// Larger than its compressed copy.
const film = Buffer.concat([video, Buffer.alloc(1_000_000)])

test('accepts a request to join a union, and makes the new member an administrator', async ({
  app,
  neighbour,
}) => {
  await app.signIn()
  await app.open('/unionsList')
  await app.top.getByRole('button', { name: '澄川里羽毛球工会' }).click()
  await app.top.getByRole('button', { name: '加入工会' }).click()
  await expect(app.top.getByText('已申请')).toBeVisible()

  // With all members in view the list doesn't scroll, which would ignore taps.
  await neighbour.page.setViewportSize({ width: 375, height: 1200 })
  await neighbour.open('/unionsDetail?id=1')
  await neighbour.top.getByRole('button', { name: '管理工会' }).click()
  await neighbour.top.getByRole('button', { name: '工会成员管理' }).click()
  const applications = neighbour.top.getByRole('tab', { name: '新人申请' })
  await expect(applications).toContainText('4')
  await applications.click()
  const applicant = neighbour.top.getByRole('article').filter({ hasText: '许知夏' })
  await applicant.getByRole('button', { name: '通过' }).click()
  await expect(neighbour.page.getByText('已通过')).toBeVisible()
  await expect(applicant).toHaveCount(0)
  await expect(applications).toContainText('3')

  await neighbour.top.getByRole('tab', { name: '成员管理' }).click()
  // The tab slides in.
  await expect(neighbour.top.getByAltText('第 1 名')).toBeInViewport({ ratio: 1 })
  await neighbour.top.getByRole('button', { name: '管理许知夏' }).click()
  await neighbour.page.getByRole('button', { name: '设为管理员' }).click()
  await expect(neighbour.top.getByRole('article').filter({ hasText: '许知夏' })).toContainText('管理员')
})

test('keeps failed uploads of an album for another attempt', async ({ app, page: screen }) => {
  await app.signIn('13900000000')
  await app.open('/unionsMemoryManage?unionId=1')
  const memories = app.top.getByRole('button', { name: /^(查看照片|播放视频)$/ })
  await expect(memories).toHaveCount(16)

  await app.answer({ path: '/qiniu/', status: 400, times: 2 })
  const choosing = screen.waitForEvent('filechooser')
  await app.top.getByRole('button', { name: '+ 上传' }).click()
  await screen.getByRole('button', { name: '相册' }).click()
  await (
    await choosing
  ).setFiles([
    { name: '1.png', mimeType: 'image/png', buffer: await screen.screenshot() },
    { name: 'film.webm', mimeType: 'video/webm', buffer: film },
  ])
  await expect(app.top.getByText('上传未完成')).toBeVisible()
  await screen.goBack()
  await screen.getByRole('button', { name: '取消' }).click()
  await expect(memories).toHaveCount(16)

  await app.top.getByRole('button', { name: '重试' }).first().click()
  await expect(app.top.getByText('上传未完成')).toBeVisible()
  await app.top.getByRole('button', { name: '重试' }).first().click()
  await expect(screen.getByText('上传成功')).toBeVisible()
  await expect(memories).toHaveCount(18)
  const [saved] = await app.requests('/v2/unionsMemory/batchSave')
  expect(saved.body).toMatchObject({ unionsMemoryList: [{}, { video: expect.stringMatching(/\.mp4$/) }] })

  await app.top.getByRole('button', { name: '删除', exact: true }).first().click()
  await memories.first().click()
  await app.top.getByRole('button', { name: '删除所选' }).click()
  await screen.getByRole('button', { name: '确定' }).click()
  await expect(memories).toHaveCount(17)
})

test('creates a union once, with a picture, a licence and a right', async ({ app, page: screen }) => {
  await app.signIn()
  await app.open('/unionsCreate')
  await app.top.getByLabel('工会名称').fill('桥牌社')
  await screen.goBack()
  await expect(screen.getByText('内容未保存，确定要退出吗？')).toBeVisible()
  await screen.getByRole('button', { name: '取消' }).click()

  const picture = { name: '1.png', mimeType: 'image/png', buffer: await screen.screenshot() }
  for (const name of ['添加', /^资质执照/]) {
    const choosing = screen.waitForEvent('filechooser')
    await app.top.getByRole('button', { name, exact: true }).click()
    await screen.getByRole('button', { name: '相册' }).click()
    await (await choosing).setFiles(picture)
  }
  await app.top.getByLabel('工会简介').fill('每周二晚上')
  await app.top.getByLabel('请输入标题').fill('热茶')
  await app.top.getByLabel('请输入详情').fill('管够')
  await app.hammer(app.top.getByRole('button', { name: '保存' }))
  await expect(app.top.getByLabel('工会名称')).toHaveCount(0)

  const sent = await app.requests('/v2/unions/save')
  expect(sent).toHaveLength(1)
  const stored = expect.stringMatching(/^http/)
  expect(sent[0].body).toMatchObject({ name: '桥牌社', icon: stored, licenseImg: stored })
})
