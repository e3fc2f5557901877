/*
 * Follows a learner through a course: enrolment and payment, a review, and the check-in for a
 * lesson. Each test signs in before it opens the app, and then works mainly on the page at the
 * top. The first test also slows the order request down, to see that impatient taps and a second
 * visit to the checkout still create one order.
 */
import { expect, test } from './app'

const createOrder = '/v2/course/order/createOrder'

test('enrols in a course once, pays and opens its group chat', async ({ app, page }) => {
  await app.signIn()
  await app.open('/schoolDetail?id=1')
  await app.top.getByRole('tab', { name: '课程目录' }).click()
  await expect(app.top.getByText('平涂与渐变')).toBeInViewport()
  await expect(app.top.getByRole('tab', { name: '课程目录' })).toHaveAttribute('aria-selected', 'true')
  await app.top.getByRole('button', { name: '立即报名' }).click()

  const enrol = app.top.getByRole('button', { name: '确认付款' })
  await app.settled()
  // The answer takes a second, so the repeated taps fall into the time when the first request is
  // still running.
  await app.answer({ path: createOrder, delay: 1000 })
  await app.hammer(enrol)
  await expect(app.top.getByText('收银台')).toBeVisible()
  await app.top.getByRole('button', { name: '返回' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The order already exists here, so this tap has to lead to the checkout again without another
  // request, as the count of one below proves.
  await enrol.click()
  await app.top.getByRole('radio', { name: '会员卡支付' }).click()
  await app.top.getByRole('button', { name: '立即支付' }).click()
  await page.getByRole('button', { name: '立即交流' }).click()
  await expect(app.top.getByRole('button', { name: '水彩入门 学习小组' })).toBeVisible()
  expect(await app.requests(createOrder)).toHaveLength(1)

  await page.goBack()
  await expect(app.top.getByRole('button', { name: '返还费用' })).toBeVisible()
})

test('lists a learner’s review of a course', async ({ app }) => {
  await app.signIn()
  await app.open()
  await app.top.getByRole('button', { name: '我的', exact: true }).click()
  await app.top.getByRole('button', { name: '课程 查看详情' }).click()
  await app.page.getByRole('button', { name: '我是学生' }).click()
  // The locator is evaluated anew at each use, so it finds the article again after the review has
  // changed its button.
  const course = app.top.getByRole('article').filter({ hasText: '古筝小组课' })
  await course.getByRole('button', { name: '评价课程' }).click()
  await app.top.getByRole('textbox').fill('第一次弹出《茉莉花》，我妈听哭了。')
  await app.top.getByRole('button', { name: '提交评价' }).click()
  await course.getByRole('button', { name: '查看评价' }).click()
  await expect(app.top.getByText('我妈听哭了')).toBeVisible()
})

test('opens the check-in code of the next lesson', async ({ app }) => {
  await app.signIn()
  await app.open('/mySchoolCourse?id=504')
  await app.top.getByRole('button', { name: '签到' }).first().click()
  await expect(app.top.getByRole('img', { name: '签到码' })).toBeVisible()
  await expect(app.top.getByText('第5课时')).toBeVisible()
})
