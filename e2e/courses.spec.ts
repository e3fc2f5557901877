import { expect, test } from './app'

test('finds courses by community, category, day, month and keyword', async ({ app, page }) => {
  test.slow()
  await app.signIn()
  await app.answer({ path: '/v1/community/queryCommunityInfo', status: 503 })
  await app.open('/schoolList')
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await app.top.getByRole('button', { name: '请选择你的社区' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  const card = (name: string) => app.top.getByRole('button', { name: new RegExp(`${name}.*人咨询`) })
  await expect(card('水彩入门')).toBeVisible()
  await app.top.getByRole('radio', { name: '运动' }).click()
  await expect(card('太极二十四式')).toBeVisible()
  await expect(card('水彩入门')).toHaveCount(0)

  // A course in the timetable opens a sheet, which the back key closes.
  const lesson = app.top.getByRole('button', { name: /^给零基础邻居/ }).first()
  await lesson.click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('tab', { name: '课程目录' }).click()
  await expect(sheet.getByText('拍好一碗面')).toBeVisible()
  await page.goBack()
  await expect(sheet).toHaveCount(0)

  const day = lesson.locator('..').getByRole('button', { name: /的课程$/ })
  await day.click({ position: { x: 20, y: 10 } })
  await expect(app.top.getByRole('button', { name: /拍好一碗面 19:00-20:30/ })).toBeVisible()
  await page.goBack()

  await app.top.getByRole('button', { name: '查看更多' }).click()
  await expect(lesson).toBeVisible()
  await app.top.getByRole('button', { name: '搜索' }).click()
  await app.top.getByPlaceholder('搜索热门课程～').fill('烘焙')
  await app.top.getByRole('button', { name: '搜索' }).click()
  await expect(app.top.getByRole('button', { name: /水彩入门/ })).toHaveCount(0)
  await app.top.getByRole('button', { name: /家庭烘焙/ }).click()
  await expect(app.top.getByRole('heading', { name: '家庭烘焙' })).toBeVisible()

  // The timeline shows the week of any date.
  await app.open('/schoolCourseTimeline?date=2031-05-17')
  await expect(app.top.getByRole('button', { name: '2031-05-17' })).toBeInViewport()
})
