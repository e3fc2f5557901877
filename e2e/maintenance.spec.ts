import { expect, test } from './app'

const save = '/maintenance/v2/asset/repair/order/save'

test('passes a repair from its report through a rejected result to the acceptance', async ({
  app: worker,
  neighbour: manager,
}) => {
  test.slow() // Two users take turns.
  await manager.open('/maintenanceAssetList?assetCode=LIFT03')
  await manager.top.getByRole('button', { name: '维修' }).click()
  const report = manager.top
  for (const [field, choice] of [
    ['请选择报修故障', '异响'],
    ['请选择紧急程度', '特急'],
    ['选择班组', '强弱电与电梯班'],
  ]) {
    await report.getByRole('button', { name: field }).click()
    await manager.page.getByRole('radio', { name: choice }).click()
    await manager.page.getByRole('button', { name: '确定', exact: true }).click()
  }
  await report.getByRole('button', { name: '选择师傅' }).click()
  await manager.page.getByRole('checkbox', { name: '许知夏' }).click()
  await manager.page.getByRole('button', { name: '确定', exact: true }).click()
  await report.getByLabel('故障描述').fill('到五楼时轿厢晃动')

  const assign = report.getByRole('button', { name: '确定指派' })
  await manager.phone("phone.network.connections = ['none']")
  await assign.click()
  await expect(report.getByRole('alert')).toContainText('请留在本页')
  await manager.phone("phone.network.connections = ['wifi']")
  await expect(assign).toHaveAttribute('aria-busy', 'false')
  await manager.hammer(assign)
  await expect(manager.page.getByText('创建工单成功')).toBeVisible()
  expect((await manager.requests(save)).map(({ body }) => body)).toEqual([
    expect.objectContaining({ remark: '到五楼时轿厢晃动', urgency: 3, maintIds: [13800000000] }),
  ])

  await worker.signIn()
  await worker.open()
  await worker.page.getByRole('button', { name: '我的', exact: true }).click()
  await worker.top.getByRole('button', { name: '维保系统' }).click()
  const task = worker.top.getByRole('button', { name: '三号楼西侧客梯：异响' })
  await task.click()
  const handIn = async (remark: string) => {
    await worker.top.getByRole('button', { name: '前往维修' }).click()
    await worker.addPictures(1)
    await worker.top.getByLabel('维修结果备注').fill(remark)
    await worker.top.getByRole('button', { name: '完成，提交验收' }).click()
    await expect(worker.top.getByRole('button', { name: '待报修人验收' })).toBeDisabled()
  }
  await handIn('轴承已上油')
  await worker.page.goBack()
  await expect(task).toHaveCount(0)

  await manager.open('/maintenanceHome')
  const finished = manager.top.getByRole('button', { name: '三号楼西侧客梯：异响' }).first()
  await finished.click()
  await expect(manager.top.getByText('轴承已上油')).toBeVisible()
  await expect(manager.top.getByRole('button', { name: '照片1' })).toBeVisible()
  await manager.top.getByRole('button', { name: '驳回' }).click()
  await manager.page.getByPlaceholder('请输入').fill('五楼仍有晃动')
  await manager.page.getByRole('button', { name: '确认', exact: true }).click()
  await expect(manager.top.getByText('我的维修工单')).toBeVisible()
  await manager.page.goBack()

  await worker.open('/maintenanceHome')
  await task.click()
  await expect(worker.top.getByText('五楼仍有晃动')).toBeVisible()
  await worker.top.getByRole('button', { name: '任务流程' }).click()
  await expect(worker.top.getByRole('listitem').last()).toContainText('五楼仍有晃动')
  await worker.page.goBack()
  await handIn('导轨已校正')

  await manager.open('/maintenanceHome')
  await finished.click()
  await expect(manager.top.getByText('导轨已校正')).toBeVisible()
  await manager.top.getByRole('button', { name: '验收通过' }).click()
  await expect(manager.top.getByText('我的维修工单')).toBeVisible()
  await manager.top.getByRole('button', { name: '任务流程' }).click()
  await expect(manager.top.getByRole('listitem')).toHaveCount(5)
  await expect(manager.top.getByRole('listitem').last()).toContainText('验收通过')
})
