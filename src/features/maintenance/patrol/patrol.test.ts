import { expect, test } from 'vitest'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { toasts } from '@/framework/overlays/testToasts'
import { signInAs, useBackend } from '@/net/testBackend'
import { fetchWaitingOrders } from '../pendingOrders'
import { PatrolCorrectController } from './PatrolCorrectController'
import { PatrolDetailController } from './PatrolDetailController'
import { textsOf } from './patrolRecords'
import { fetchInspectionMission, updateInspectionResult } from './patrolRequests'
import { PatrolResultController } from './PatrolResultController'
import { PointState } from './pointStates'

const around = useBackend()
const [patrolPage, pointPage, correctPage] = [
  '/maintenancePatrolDetail',
  '/maintenancePatrolResult',
  '/maintenancePatrolCorrect',
]
useTestPages(patrolPage, pointPage, correctPage, '/maintenanceAssetList', '/customWebView')

const update = '/maintenance/v2/asset/inspection/result/update'
const sentTo = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

async function openPoint(assetCode = 'PUMP01') {
  const parameters = { assetCode, taskId: 'P1' }
  return (await openController(PatrolResultController, pointPage, { parameters })).controller
}

async function openFilledPoint() {
  const point = await openPoint()
  point.entries.state = PointState.normal
  const [first, second] = point.items
  for (const item of [second, first, second, second]) point.toggle(item)
  expect(point.entries.ticked).toEqual([first, second])
  return point
}

test('treats a point’s result as submitted when only the response is lost', async () => {
  const point = await openFilledPoint()
  await around.backend.answer({ path: update, drop: 'answer' })
  await point.send()
  expect([point.page.isOpen, await sentTo(update)]).toMatchObject([false, { length: 1 }])
})

test.each(['', 'the same'])('shows a colleague’s result instead of the form: %s', async (found) => {
  const point = await openFilledPoint()
  await around.backend.answer({ path: update, drop: true })
  await expect(point.send()).rejects.toThrow()
  const content = found && point.entries.ticked.join()
  signInAs('13600000000')
  const { id } = point.result
  await updateInspectionResult({ assetCode: 'PUMP01', id, state: PointState.normal, content })
  signInAs('13800000000')
  await point.send()
  expect(point).toMatchObject({ isReadOnly: true, failure: null, entries: { ticked: textsOf(content) } })
  expect([point.page.isOpen, point.done?.userName]).toEqual([true, '方师傅'])
})

test('assigns only faulty points', async () => {
  const point = await openPoint()
  const { assignment } = point.entries
  const [team] = await assignment.loadTeams()
  Object.assign(assignment, { team, workers: team.assetUserGroupRelations })
  point.entries.state = PointState.normal
  await point.send()
  expect(await sentTo(update)).toEqual([
    { assetCode: 'PUMP01', id: point.result.id, state: PointState.normal, content: '' },
  ])
})

test('creates a task for a faulty point, which can be corrected', async () => {
  const point = await openPoint('LIFT03')
  const { assignment } = point.entries
  const [team] = await assignment.loadTeams()
  Object.assign(assignment, { team, workers: team.assetUserGroupRelations?.slice(0, 1) })
  point.entries.state = PointState.faulty
  await point.send()

  const { list } = await fetchWaitingOrders({ currentPage: 1, numPerPage: 99 })
  const id = list.find(({ name }) => name === '整改：三号楼西侧客梯')?.pendingOrderNum
  const { controller: task } = await openController(PatrolCorrectController, correctPage, {
    parameters: { id },
  })
  expect(task.isReadOnly).toBe(false)
  task.entries.remark = '已修好'
  await task.send()
  const { inspectionResultVOList } = await fetchInspectionMission('P1')
  const found = inspectionResultVOList?.find(({ pointNo }) => pointNo === 'LIFT03')
  expect(found?.state).toBe(PointState.rectified)

  const done = await openController(PatrolCorrectController, correctPage, { parameters: { id } })
  expect(done.controller).toMatchObject({ isReadOnly: true, entries: { remark: '已修好' } })
})

test.each([
  ['vorneluser://page/maintenanceAssetList?assetCode=PUMP01', { assetCode: 'PUMP01', taskId: 'P1' }],
  ['vorneluser://page/maintenanceAssetList', { taskId: 'P1' }],
  ['ORIGIN/asset?code=1#map', { url: 'ORIGIN/asset?code=1&taskId=P1#map' }],
  ['ORIGIN/asset#map', { url: 'ORIGIN/asset?taskId=P1#map' }],
])('adds the patrol’s id to the scanned link %s', async (code, input) => {
  const { url } = around.backend
  const { controller: patrol } = await openController(PatrolDetailController, patrolPage, {
    parameters: { id: 'P1' },
  })
  const origin = new URL(url).origin
  void patrol.openScannedRoute(code.replace('ORIGIN', origin))
  await expect.poll(() => pages.current!.path).not.toBe(patrolPage)
  expect(JSON.stringify(pages.current!.input)).toBe(JSON.stringify(input).replaceAll('ORIGIN', origin))
})

test('shows a message for an unknown code', async () => {
  const { controller: patrol } = await openController(PatrolDetailController, patrolPage, {
    parameters: { id: 'P1' },
  })
  await patrol.openScannedRoute('4006381333931')
  expect([toasts.at(-1), pages.current!.path]).toEqual(['无法识别二维码!', patrolPage])
})
