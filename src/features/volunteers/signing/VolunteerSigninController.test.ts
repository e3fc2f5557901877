import { beforeEach, expect, test, vi } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { clearToasts, toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { permissions } from '@/platform/permissions'
import { VolunteerSigninController } from './VolunteerSigninController'

vi.mock('@/framework/timing/wait', () => ({ wait: async () => {} }))

const around = useBackend()
useTestPages('/volunteerSignin')
const service = '/v2/volunteer/participation/business'
const [signIn, signOut, info] = ['signIn', 'signOut', 'getTodaySignInfo'].map((name) => `${service}/${name}`)
const sent = (path: string) => around.backend.requests(path)

beforeEach(() => void vi.spyOn(permissions, 'status').mockResolvedValue('granted'))

async function openSigning() {
  const { controller } = await openController(VolunteerSigninController, '/volunteerSignin')
  if (controller.today) await expect.poll(() => controller.isInRange).not.toBeNull()
  return controller
}

/** A later tap, after the last toast has gone. */
function tap(act: () => Promise<void>) {
  clearToasts()
  return act().catch(() => {})
}

test('sends one sign-in and one sign-out a day', async () => {
  const signing = await openSigning()
  await Promise.all([signing.signIn(), signing.signIn()])
  expect([toasts.at(-1), signing.next]).toEqual(['已签到', 'signOut'])
  await tap(() => signing.confirmSignOut())
  await tap(() => signing.signOut())
  expect([toasts, signing.next]).toEqual([[], null])
  const bodies = [...(await sent(signIn)), ...(await sent(signOut))].map(({ body }) => body)
  const body = { participationProjectId: '9001', address: '澄川里', inRange: true }
  expect(bodies).toEqual([expect.objectContaining(body), expect.objectContaining(body)])
  signing.onClose()
})

test('finds a sign-in in the day’s record after a lost response', async () => {
  const signing = await openSigning()
  await around.backend.answer({ path: signIn, drop: 'answer' })
  await signing.signIn()
  expect([toasts.at(-1), signing.next]).toEqual(['已签到', 'signOut'])
  expect(await sent(signIn)).toHaveLength(1)
  signing.onClose()
})

test('reloads the day’s record before the next tap if that failed after a sign-in', async () => {
  const signing = await openSigning()
  await around.backend.answer({ path: info, status: 500 })
  await signing.signIn()
  expect([toasts.at(-1), signing.next]).toEqual(['已签到', 'signIn'])
  await tap(() => signing.signIn())
  expect([signing.next, (await sent(signIn)).length]).toEqual(['signOut', 1])
  signing.onClose()
})

test('shows a refusal, and tries again on the next tap', async () => {
  const signing = await openSigning()
  await around.backend.answer({ path: signIn, body: { code: 500, message: '服务尚未开始' } })
  await tap(() => signing.signIn())
  expect([toasts.at(-1), signing.next]).toEqual(['服务尚未开始', 'signIn'])
  await tap(() => signing.signIn())
  expect(signing.next).toBe('signOut')

  // The page has stayed open since yesterday.
  await around.backend.answer({ path: signOut, body: { code: 500, message: '请先签到' } })
  await around.backend.answer({ path: info, body: { code: 200, data: { id: '9002', radius: 1 } } })
  await tap(() => signing.confirmSignOut())
  await expect.poll(() => [signing.next, signing.today?.id]).toEqual(['signIn', '9002'])
  signing.onClose()
})

test('compares the distance with the radius, and doesn’t locate the user on a day without a project', async () => {
  signInAs('13700000000')
  const far = await openSigning()
  expect(far.isInRange).toBe(false)
  far.onClose()

  const locate = vi.mocked(permissions.status).mockClear()
  await around.backend.answer({ path: info, body: { code: 200, data: null } })
  const free = await openSigning()
  expect([free.today, locate.mock.calls.length]).toEqual([null, 0])
  free.onClose()
})

test('reloads at midnight, unless the user has yet to sign out', async () => {
  vi.useFakeTimers({
    toFake: ['Date', 'setInterval', 'clearInterval'],
    now: new Date(2026, 4, 1, 23, 59, 59),
  })
  const signing = await openSigning()
  vi.advanceTimersByTime(2000)
  await expect.poll(() => sent(info)).toHaveLength(2)
  await expect.poll(() => signing.isInRange).toBe(true)

  await signing.signIn()
  vi.setSystemTime(new Date(2026, 4, 3))
  vi.advanceTimersByTime(1000)
  expect(signing.next).toBe('signOut')
  signing.onClose()
  vi.useRealTimers()
})
