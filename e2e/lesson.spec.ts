import { expect, test, type App } from './app'

const lesson = '/mySchoolQuickAttendClass'
const seat = (app: App, name: string) => app.top.getByRole('listitem', { name })
const knob = (app: App, label: string) => app.top.getByRole('button', { name: label, exact: true })
const granted = "{ location: 'granted', locationWhenInUse: 'granted' }"
const allowLocation = (app: App) => app.phone(`Object.assign(phone.permissions, ${granted})`)

async function slide(app: App, label: string) {
  await knob(app, label).click({ trial: true })
  const { x, y } = (await knob(app, label).boundingBox())!
  await app.page.mouse.move(x + 20, y + 20)
  await app.page.mouse.down()
  await app.page.mouse.move(x + 330, y + 20, { steps: 8 })
  await app.page.mouse.up()
}

test('a teacher and a learner come together in one lesson, which both see live from its beginning to its points', async ({
  app,
  neighbour: teacher,
}) => {
  test.slow()
  await app.signIn()
  await app.open(lesson)
  await app.top.getByRole('button', { name: '定位中' }).click()
  await expect(app.page.getByText('无法获取当前位置，请检查定位设置')).toBeVisible()
  await allowLocation(app)
  await app.top.getByRole('button', { name: '定位中' }).click()
  await expect(knob(app, '滑动签到')).toBeVisible()

  await teacher.phoneAtStart({ permissions: `Object.assign(permissions, ${granted})` })
  await teacher.open(`${lesson}?identity=1`)
  await expect(seat(teacher, '许知夏，未到')).toBeVisible()

  // A tap is not enough.
  await knob(app, '滑动签到').click()
  await slide(app, '滑动签到')
  await expect(seat(teacher, '许知夏，已到')).toBeVisible()
  await expect(app.top.getByText('已签到，等待老师开课')).toBeVisible()

  await slide(teacher, '滑动签到')
  await expect(seat(app, '沈一舟，已到')).toBeVisible()
  await slide(teacher, '滑动开始授课')
  await expect(teacher.page.getByText('还有2位同学没有准备好')).toBeVisible()
  await teacher.page.getByRole('button', { name: '开始授课', exact: true }).click()
  await expect(teacher.top.getByRole('progressbar')).toBeVisible()
  await expect(app.top.getByRole('progressbar')).toBeVisible()
  expect(await app.requests('/v2/userSign/sign')).toHaveLength(3)

  const [{ body }] = (await app.requests('/v2/userSign/sign')).slice(-1)
  const over = { id: body.itemId, startTimeStamp: 1, endTimeStamp: 2, lessonState: 4, lessonTipsType: 1 }
  await app.answer({ path: '/v2/courseLesson/quickCourse', times: 2, body: { code: 200, data: over } })
  const users = [{ createUserId: '13800000000', createUserName: '许知夏', state: 0 }]
  const push = { module: 'COURSE', target: 'courseLessonSing', data: { users } }
  await app.page.request.post('/_test/push', { data: push })
  await expect(seat(app, '许知夏，已到')).toContainText('+10')
})

test('whoever is too far away can’t sign in, and is asked again once they have come closer', async ({
  app,
}) => {
  await app.signIn()
  await app.open(`${lesson}?courseId=505`)
  await allowLocation(app)
  await app.top.getByRole('button', { name: '定位中' }).click()
  await app.phone('Object.assign(phone.location.place, { latitude: 39.9087, longitude: 116.3975 })')
  await app.top.getByRole('button', { name: '未在上课范围内' }).click()
  await expect(knob(app, '滑动签到')).toBeVisible()
})
