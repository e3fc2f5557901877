import { expect, test, vi } from 'vitest'
import { showDateTimeRangeSheet } from '@/framework/calendar/showDateTimeRangeSheet'
import { attachToPage, useTestPages } from '@/framework/controllers/testPages'
import { pages } from '@/framework/navigation/pageStack'
import { RemoteMediaItem } from '@/media/grids/mediaItems'
import { clearToasts, toasts } from '@/framework/overlays/testToasts'
import { overlay } from '@/framework/overlays/overlay'
import { signInAs, useBackend } from '@/net/testBackend'
import { network } from '@/platform/network'
import { WorkOrderDetailController } from './detail/WorkOrderDetailController'
import { WorkOrderCreateController } from './report/WorkOrderCreateController'
import { WorkOrderSubmitController } from './result/WorkOrderSubmitController'
import { acceptRepairOrder, fetchRepairOrder, finishRepairOrder, repairBody } from './workOrders'

vi.mock('@/framework/calendar/showDateTimeRangeSheet', () => ({ showDateTimeRangeSheet: vi.fn() }))
vi.mock('@/framework/forms/closeKeyboard')
const around = useBackend()
useTestPages('/result', '/report', '/order')

const finish = '/maintenance/v2/asset/repair/order/finishOrder'
const save = '/maintenance/v2/asset/repair/order/save'
const detail = '/maintenance/v2/asset/repair/order/detail'
const accept = '/maintenance/v2/asset/repair/order/checkAcceptOKOrder'
const bodies = async (path: string) => (await around.backend.requests(path)).map(({ body }) => body)

async function openResult(type = '2', id = 'R1001') {
  const result = attachToPage(new WorkOrderSubmitController(), { id, type }, '/result')
  await result.loadAndMarkCompleted()
  result.entries.remark = '换了密封圈'
  result.entries.pictures = [new RemoteMediaItem('https://a/1.jpg'), new RemoteMediaItem('https://a/2.jpg')]
  return result
}

test('keeps a result without a network, and submits it once on the next try', async () => {
  const result = await openResult()
  const online = vi.spyOn(network, 'connections').mockResolvedValue(['none'])
  await expect(result.send()).rejects.toThrow()
  expect(result.failure).toContain('还没有提交成功')
  expect([result.page.isOpen, result.entries.remark]).toEqual([true, '换了密封圈'])
  online.mockRestore()

  await result.send()
  expect(await bodies(finish)).toEqual([
    expect.objectContaining({
      id: 'R1001',
      remark: expect.stringContaining('渗水'),
      maintIds: [13800000000],
      liveRemark: '换了密封圈',
      liveImg: 'https://a/1.jpg,https://a/2.jpg',
    }),
  ])
  expect([result.page.isOpen, toasts.at(-1)]).toEqual([false, '已提交'])
})

test.each([
  ['only the response', 'answer', 1],
  ['the request', true, 2],
] as const)('submits a result once when %s is lost', async (_, drop, tries) => {
  const result = await openResult()
  await around.backend.answer({ path: finish, drop })
  if (tries > 1) await expect(result.send()).rejects.toThrow()
  await result.send()
  expect(await bodies(finish)).toHaveLength(tries)
  expect([result.page.isOpen, toasts.at(-1)]).toEqual([false, '已提交'])
})

test.each(['修好了', '换了密封圈'])(
  'shows a colleague’s result and name instead of the form: %s',
  async (liveRemark) => {
    const result = await openResult()
    result.entries.pictures = []
    await around.backend.answer({ path: finish, drop: true })
    await expect(result.send()).rejects.toThrow()
    signInAs('13600000000')
    await finishRepairOrder({ ...repairBody(await fetchRepairOrder('R1001')), liveRemark })
    signInAs('13800000000')
    await result.send()
    expect([toasts.at(-1), await bodies(finish)]).toMatchObject(['方师傅已提交结果', { length: 2 }])
    expect(result).toMatchObject({ isReadOnly: true, hasChanges: false, entries: { remark: liveRemark } })
    expect(result.page.isOpen).toBe(true)
  },
)

test('submits a result again that was changed after a lost response', async () => {
  const result = await openResult()
  await around.backend.answer({ path: finish, drop: 'answer' })
  await around.backend.answer({ path: detail, status: 500 })
  await expect(result.send()).rejects.toThrow()
  result.entries.pictures = [...result.entries.pictures, new RemoteMediaItem('https://a/3.jpg')]
  await result.send()
  expect((await fetchRepairOrder('R1001')).liveImg).toBe('https://a/1.jpg,https://a/2.jpg,https://a/3.jpg')
})

test('lets the worker change a result until the reporter accepts it', async () => {
  // Finished before the start.
  expect((await openResult('2', 'R1003')).isReadOnly).toBe(false)
  await (await openResult()).send()
  expect((await openResult()).isReadOnly).toBe(false)
  signInAs('13900000000')
  await acceptRepairOrder(repairBody(await fetchRepairOrder('R1001')))
  signInAs('13800000000')
  expect((await openResult()).isReadOnly).toBe(true)
})

test('submits the result of upkeep with its remark', async () => {
  await (await openResult('3', 'U1')).send()
  const [body] = await bodies('/maintenance/v2/asset/maintain/order/update')
  expect(body).toMatchObject({ id: 'U1', remark: '换了密封圈', filePath: 'https://a/1.jpg,https://a/2.jpg' })
})

test('says that a new order may have been created without a response, and sends the next try', async () => {
  const report = attachToPage(new WorkOrderCreateController(), { assetCode: 'PUMP01' }, '/report')
  await report.loadAndMarkCompleted()
  await around.backend.answer({ path: save, drop: true })
  await expect(report.send()).rejects.toThrow()
  expect([toasts.at(-1), report.failure]).toEqual(Array(2).fill('没有收到确认，工单可能已经创建'))

  await report.send()
  expect(report.page.isOpen).toBe(false)
  expect((await bodies(save)).at(-1)).toEqual({
    assetId: 'asset-PUMP01',
    faultTypeId: null,
    urgency: null,
    remark: '',
    filePath: '',
    appointTime: null,
    appointEndTime: null,
    userGroupId: null,
    maintIds: [],
  })
})

test('blocks the other fields while the options of one are loading', async () => {
  await around.backend.answer({ path: '/maintenance/v2/asset/fault/type/list', delay: 200 })
  const report = attachToPage(new WorkOrderCreateController(), { assetCode: 'PUMP01' }, '/report')
  void report.chooseFaultType()
  expect(overlay.shown?.kind).toBe('loading')
  await expect.poll(() => [overlay.shown, pages.routes.at(-1)?.view.kind]).toEqual([null, 'overlay'])
})

test('rejects an end before the start, whichever is chosen first', async () => {
  const report = attachToPage(new WorkOrderCreateController(), { assetCode: 'PUMP01' }, '/report')
  const at = (hour: number) =>
    vi.mocked(showDateTimeRangeSheet).mockResolvedValueOnce([new Date(2027, 0, 1, hour)])
  at(9)
  await report.chooseStart()
  at(9)
  await report.chooseEnd()
  expect(showDateTimeRangeSheet).toHaveBeenLastCalledWith({
    single: true,
    title: '请选择结束时间',
    start: new Date(2027, 0, 1, 10),
  })
  expect(toasts.at(-1)).toBe('截止时间不能早于开始时间')
  at(11)
  await report.chooseEnd()
  at(11)
  await report.chooseStart()
  expect(toasts.at(-1)).toBe('开始时间不能晚于截止时间')
  expect(report.times).toEqual({ start: '2027-01-01 09:00', end: '2027-01-01 11:00' })
})

test.each([
  { first: 'accept', then: 'accept', state: 4, said: undefined },
  { first: 'accept', then: 'reject', state: 4, said: '工单已有验收结果，请核对' },
  { first: 'reject', then: 'reject', state: 1, said: undefined },
] as const)('accepts or rejects an order once: $first with a lost response, then $then', async (check) => {
  signInAs('13900000000')
  const order = attachToPage(new WorkOrderDetailController(), { id: 'R1003', type: '2' }, '/order')
  await order.loadAndMarkCompleted()
  expect(order.isToAccept).toBe(true)
  const paths = { accept, reject: accept.replace('OK', 'Fail') }
  order.rejectReason = '还在漏'
  await around.backend.answer({ path: paths[check.first], drop: 'answer' })
  // Fails both the check after the lost response and the reload.
  await around.backend.answer({ path: detail, status: 500, times: 2 })
  await expect(order[check.first]()).rejects.toThrow()
  expect(order.isToAccept).toBe(true)
  clearToasts()
  await Promise.allSettled([order[check.then](), order.accept()])
  const sent = [...(await bodies(paths.accept)), ...(await bodies(paths.reject))]
  expect([sent.length, order.isToAccept, order.repair?.state]).toEqual([1, false, check.state])
  expect(toasts).toEqual(check.said ? [check.said] : [])
})
