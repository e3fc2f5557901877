import { beforeEach, expect, test, vi } from 'vitest'
import { globalSettings } from '@/data/globalSettings'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { SocketClient } from '@/net/socketClient'
import { useBackend } from '@/net/testBackend'
import { device } from '@/platform/device'
import { permissions } from '@/platform/permissions'
import { QuickAttendClassController } from './QuickAttendClassController'

const around = useBackend()
const path = '/mySchoolQuickAttendClass'
useTestPages(path)

const vibrate = vi.spyOn(device, 'vibrate').mockResolvedValue()
vi.spyOn(permissions, 'status').mockResolvedValue('granted')
beforeEach(() => {
  globalSettings.socketUrl = `${around.backend.url}/socket`
  vibrate.mockClear()
})

async function open(parameters: object) {
  const { controller } = await openController(QuickAttendClassController, path, {
    parameters: { ...parameters },
  })
  await expect.poll(() => controller.signLists?.users?.length).toBeGreaterThan(0)
  await expect.poll(() => controller.isInRange).toBe(true)
  return controller
}

const push = (users: object[] | string, target = 'courseLessonSing') =>
  around.backend.push({ module: 'COURSE', target, data: Array.isArray(users) ? { users } : users })
const answer = (path: string, response: object) => around.backend.answer({ path, ...response })
const requests = (path: string) => around.backend.requests(path)
const lessonAsked = async () => (await requests('/v2/courseLesson/quickCourse')).length
const dialog = () => pages.routes.at(-1)!
const nameOf = (controller: QuickAttendClassController) => controller.signLists!.users![0].createUserName

test('requests a lesson as learner or teacher, and reloads it with its own id and key', async () => {
  const learner = await open({ identity: '0', courseId: '504' })
  await learner.loadAndMarkCompleted()
  const asked = await requests('/v2/courseLesson/quickCourse')
  expect(asked.map(({ body }) => body)).toEqual(
    [null, learner.lesson!.id].map((id) => ({ id, courseId: '504', isPromoter: false })),
  )
  expect(asked[1].headers.secretkey).toBe(learner.lesson!.secretKey)
  expect(globalSettings.linkSecretKey).toBe(learner.lesson!.secretKey)
  learner.onClose()

  const teacher = await open({ identity: '1' })
  expect((await requests('/v2/courseLesson/quickCourse')).at(-1)!.body).toEqual({
    id: null,
    courseId: null,
    isPromoter: true,
  })
  teacher.onClose()
})

test('shows a pushed list at once and ignores older responses', async () => {
  const teacher = await open({ identity: '1' })
  const before = await lessonAsked()
  await answer('/v2/userSign/unionUserSign', { delay: 200 })
  await teacher.signIn()
  await push([{ createUserId: 7, createUserName: '新同学', state: 0 }])
  await expect.poll(() => nameOf(teacher)).toBe('新同学')
  await around.backend.idle()
  expect(nameOf(teacher)).toBe('新同学')
  expect(vibrate).toHaveBeenCalledWith(500)
  expect(await lessonAsked()).toBeGreaterThan(before)

  vibrate.mockClear()
  await push('broken')
  await push([{ createUserName: '别人' }], 'other')
  await expect.poll(() => vibrate.mock.calls.length).toBe(1)
  expect(nameOf(teacher)).toBe('新同学')
  teacher.onClose()
})

test('reloads the lesson while many pushes arrive', async () => {
  const learner = await open({ identity: '0' })
  await expect.poll(() => SocketClient.instance.status).toBe('connected')
  const [before, shown] = [await lessonAsked(), learner.lesson]
  await answer('/v2/courseLesson/quickCourse', { delay: 300, times: 9 })
  for (let person = 0; person < 5; person++) await push([{ createUserId: person, state: 0 }])
  await expect.poll(() => learner.lesson).not.toBe(shown)
  await expect.poll(lessonAsked).toBe(before + 2)
  learner.onClose()
})

test('signs the user in with their position, and allows another try after a refusal', async () => {
  const learner = await open({ identity: '0' })
  await answer('/v2/userSign/sign', { body: { code: 500, message: '签到失败' } })
  const signing = learner.signIn()
  void learner.signIn()
  expect(learner.slide).toBe('loading')
  await expect.poll(() => learner.slide).toBe('failure')
  await signing
  expect([learner.slide, learner.successCount]).toEqual(['standard', 0])

  await learner.signIn()
  expect(learner.successCount).toBe(1)
  expect(learner.lesson!.clickNext).not.toBe(true)
  const signed = await requests('/v2/userSign/sign')
  expect(signed).toHaveLength(2)
  expect(signed[1].body).toEqual({
    signType: 0,
    projectId: learner.lesson!.courseId,
    itemId: learner.lesson!.id,
    bizType: 80,
    remark: '',
    address: '澄川里',
    longitude: '114.0579',
    latitude: '22.5431',
    inRange: true,
  })
  learner.onClose()
})

test('asks the teacher before a lesson starts without all learners', async () => {
  const teacher = await open({ identity: '1' })
  await teacher.signIn()
  const beginning = teacher.signIn()
  await expect.poll(() => dialog().view.props).toMatchObject({ title: '还有2位同学没有准备好' })
  dialog().close(false)
  await beginning
  expect(teacher.slide).toBe('standard')
  expect(await requests('/v2/userSign/sign')).toHaveLength(1)

  void teacher.signIn()
  await expect.poll(() => dialog().view.props).toMatchObject({ confirmText: '开始授课' })
  dialog().close(true)
  await expect.poll(() => teacher.hours).not.toBeNull()
  teacher.onClose()
})

test('reloads the lesson before a second sign-in if the first result is unknown', async () => {
  const teacher = await open({ identity: '1' })
  await expect.poll(() => SocketClient.instance.status).toBe('connected')
  await answer('/v2/userSign/sign', { drop: true })
  await answer('/v2/courseLesson/quickCourse', { drop: true })
  await teacher.signIn()
  await teacher.signIn()
  expect(await requests('/v2/userSign/sign')).toHaveLength(1)
  await teacher.signIn()
  expect(await requests('/v2/userSign/sign')).toHaveLength(2)
  teacher.onClose()
})

test('rewards points for a finished lesson, and none if the request fails', async () => {
  const over = { startTimeStamp: 1, endTimeStamp: 2, lessonState: 4, lessonTipsType: 1 }
  await answer('/v2/courseLesson/quickCourse', { times: 2, body: { code: 200, data: over } })
  await answer('/v2/course/order/obtainCoursePoint', { body: { code: 200, data: { point: 20 } } })
  const { controller } = await openController(QuickAttendClassController, path)
  expect(controller.reward).toEqual({ points: 20 })
  await answer('/v2/course/order/obtainCoursePoint', { status: 503 })
  await controller.loadAndMarkCompleted()
  expect(controller.reward).toEqual({ points: 0 })
  controller.onClose()
})

test('reloads the lesson after a reconnect', async () => {
  const learner = await open({ identity: '0' })
  const before = await lessonAsked()
  await around.backend.cut({})
  await expect.poll(lessonAsked).toBe(before + 1)
  learner.onClose()
})

test('closes the connection if the page is left during the sign-in', async () => {
  const learner = await open({ identity: '0' })
  const signing = learner.signIn()
  learner.page.close()
  learner.onClose()
  await signing
  expect(learner.successCount).toBe(1)
  expect(SocketClient.instance.status).toBe('closed')
  expect(await lessonAsked()).toBe(1)
})
