import { expect, test } from './app'

const page = '/v1/quality/evaluation/page'
const save = '/v1/quality/evaluation/save'

test('filters reviews by tag, and opens a picture full screen', async ({ app, page: screen }) => {
  await app.open('/commentList?id=11')
  await expect(app.top.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
  await app.top.getByRole('tab', { name: '待改进' }).click()
  await expect(app.top.getByRole('img', { name: '5分' })).toHaveCount(0)
  expect((await app.requests(page)).map(({ body }) => body.query)).toEqual([
    { incomeDeptId: '11', tagId: 1 },
    { incomeDeptId: '11', tagId: 4 },
  ])
  await expect(app.top.getByRole('button', { name: '立即评价' })).toHaveCount(0)

  await app.top.getByRole('button', { name: '照片1' }).first().click()
  await expect(screen.getByText('1/1')).toBeVisible()
  await screen.goBack()
  await expect(screen.getByText('1/1')).toHaveCount(0)
  await expect(app.top.getByText('全部评价')).toBeVisible()
})

test('shows the reviews if the merchant can’t be loaded', async ({ app }) => {
  await app.answer({ path: '/v1/quality/project/queryByDeptId', status: 500 })
  await app.open('/commentList?id=11')
  await expect(app.top.getByText('林女士').first()).toBeVisible()
  await expect(app.top.getByText('全部评价')).toHaveCount(0)
})

test('sends a review once, keeps it after a failure and lists it', async ({ app, page: screen }) => {
  await app.signIn()
  await app.open('/restaurantDetail?id=9')
  await app.top.getByRole('button', { name: '条评价' }).click()
  await app.top.getByRole('button', { name: '立即评价' }).click()
  await app.top.getByLabel('服务态度').fill('3.5')
  await app.top.getByLabel('服务态度').fill('4')
  await app.top.getByPlaceholder('请输入你要评价的内容').fill('汤很鲜')

  await app.addPictures(2)

  await expect(app.top.getByRole('progressbar')).toHaveCount(0)
  await app.answer({ path: save, body: { code: 500, message: '服务器忙' }, delay: 1000 })
  const publish = app.top.getByRole('button', { name: '发布' })
  await publish.dblclick()
  await screen.goBack()
  await expect(screen.getByText('服务器忙')).toBeVisible()
  await expect(app.top.getByPlaceholder('请输入你要评价的内容')).toHaveValue('汤很鲜')
  await publish.click()
  await expect(screen.getByText('感谢你发布宝贵的评价')).toBeVisible()

  const mine = app.top.getByRole('article').filter({ hasText: '汤很鲜' })
  await expect(mine.getByRole('button')).toHaveCount(2)
  const bodies = (await app.requests(save)).map(({ body }) => body)
  expect(bodies).toHaveLength(2)
  expect(bodies[1]).toEqual(bodies[0])
  expect(bodies[1]).toMatchObject({
    projectId: 'project-91',
    incomeDeptId: '91',
    itemId: null,
    itemName: null,
    evaluationList: [{ value: null }, { value: 4, desc: '服务态度', key: 1, weight: 1 }, { value: null }],
    content: '汤很鲜',
  })
  expect(String(bodies[1].photo).split(',')).toHaveLength(2)
})

test('doesn’t send a review that the user leaves during an upload', async ({ app, page: screen }) => {
  await app.signIn()
  await app.open('/commentPublish?id=11')
  await app.answer({ path: '/qiniu/', delay: 3000 })
  const choosing = screen.waitForEvent('filechooser')
  await app.top.getByRole('button', { name: '添加' }).click()
  await screen.getByRole('button', { name: '相册' }).click()
  await (await choosing).setFiles({ name: '1.png', mimeType: 'image/png', buffer: await screen.screenshot() })
  await app.top.getByRole('button', { name: '发布' }).click()
  await screen.goBack()
  await screen.getByRole('button', { name: '确定' }).click()
  await expect(screen.getByPlaceholder('请输入你要评价的内容')).toHaveCount(0)
  await screen.waitForTimeout(3500)
  expect(await app.requests(save)).toEqual([])
})

test('allows a review only once the merchant has loaded', async ({ app }) => {
  const project = '/v1/quality/project/queryByDeptId'
  await app.answer({ path: project, status: 500 })
  await app.answer({ path: project, body: { code: 200, data: {} } })
  await app.open('/commentPublish?id=11&orderId=7')
  await expect(app.top.getByRole('button', { name: '发布' })).toHaveCount(0)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect.poll(() => app.requests(project)).toHaveLength(2)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.getByRole('button', { name: '发布' })).toBeEnabled()
})
