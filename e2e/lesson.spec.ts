import { expect, test, type App } from './app'

const lesson = '/mySchoolQuickAttendClass'
const seat = (app: App, name: string) => app.top.getByRole('listitem', { name })
const knob = (app: App, label: string) => app.top.getByRole('button', { name: label, exact: true })
const granted = "{ location: 'granted', locationWhenInUse: 'granted' }"
const allowLocation = (app: App) =>
  app.phoneAtStart({ permissions: `Object.assign(permissions, ${granted})` })

async function slide(app: App, label: string) {
  // The knob first returns from the last slide.
  await app.still(knob(app, label))
  await knob(app, label).click({ trial: true })
  const { x, y } = (await knob(app, label).boundingBox())!
  await app.page.mouse.move(x + 20, y + 20)
  await app.page.mouse.down()
  await app.page.mouse.move(x + 330, y + 20, { steps: 8 })
  await app.page.mouse.up()
}

test('updates a lesson live for a teacher and two learners, from the sign-in to the points', async ({
  app,
  neighbour: teacher,
  friend,
}) => {
  test.slow()
  const everybody = [app, teacher, friend]
  for (const person of [teacher, friend]) await allowLocation(person)

  // After a refused permission, the app can ask again.
  await app.signIn()
  await app.phoneAtStart({ permissions: "permissions.location = permissions.locationWhenInUse = 'denied'" })
  await app.open(lesson)
  await expect(app.page.getByText('无法获取当前位置，请检查定位设置')).toBeVisible()
  await app.phone("phone.permissions.location = 'granted'")
  await app.top.getByRole('button', { name: '定位中' }).click()
  await expect(knob(app, '滑动签到')).toBeVisible()

  await friend.open(lesson)
  await teacher.open(`${lesson}?identity=1`)
  for (const person of everybody) await expect(seat(person, '何管家，未到')).toBeVisible()

  // A tap isn't enough.
  await knob(app, '滑动签到').click()
  await slide(app, '滑动签到')
  await slide(friend, '滑动签到')
  await slide(teacher, '滑动签到')
  for (const person of everybody)
    for (const name of ['许知夏', '何管家', '沈一舟'])
      await expect(seat(person, `${name}，已到`)).toBeVisible()
  await expect(app.top.getByText('已签到，等待老师开课')).toBeVisible()

  await expect(async () => {
    await slide(teacher, '滑动开始授课')
    await expect(teacher.page.getByText('还有2位同学没有准备好')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await teacher.page.getByRole('button', { name: '开始授课', exact: true }).click()
  for (const person of everybody) await expect(person.top.getByRole('progressbar')).toBeVisible()
  const signed = await app.requests('/v2/userSign/sign')
  expect(signed).toHaveLength(4)

  const id = signed[0].body.itemId
  const over = { id, startTimeStamp: 1, endTimeStamp: 2, lessonState: 4, lessonTipsType: 1 }
  await app.answer({ path: '/v2/courseLesson/quickCourse', times: 9, body: { code: 200, data: over } })
  const users = ['13800000000', '13700000000'].map((createUserId) => ({ createUserId, state: 0 }))
  const push = { module: 'COURSE', target: 'courseLessonSing', data: { users } }
  await app.page.request.post('/_test/push', { data: push })
  for (const [index, learner] of [app, friend].entries())
    await expect(learner.top.getByRole('listitem').nth(index)).toContainText('+10')
})

test('allows a sign-in only near the classroom', async ({ app }) => {
  await app.signIn()
  await allowLocation(app)
  await app.open(`${lesson}?courseId=505`)
  await expect(app.top.getByRole('button', { name: '未在上课范围内' })).toBeVisible()
  await app.phone('Object.assign(phone.location.place, { latitude: 39.9087, longitude: 116.3975 })')
  await app.top.getByRole('button', { name: '未在上课范围内' }).click()
  await expect(knob(app, '滑动签到')).toBeVisible()
})
