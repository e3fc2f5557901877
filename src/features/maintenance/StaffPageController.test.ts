import { expect, test } from 'vitest'
import { notifyLogout } from '@/framework/controllers/liveControllers'
import { openController, useTestPages } from '@/framework/controllers/testPages'
import { useBackend } from '@/net/testBackend'
import { WorkFlowController } from './flow/WorkFlowController'
import { MaintenanceHomeController } from './home/MaintenanceHomeController'
import { WorkOrderSubmitController } from './orders/result/WorkOrderSubmitController'

useBackend()
const [home, flow, result] = ['/maintenanceHome', '/maintenanceWorkFlow', '/maintenanceWorkOrderSubmit']
useTestPages(home, flow, result)

test('clears or closes the pages of a user who signs out', async () => {
  const { controller: tasks } = await openController(MaintenanceHomeController, home)
  const input = { parameters: { id: 'R1001', type: '2' } }
  const { controller: history } = await openController(WorkFlowController, flow, input)
  const { controller: form } = await openController(WorkOrderSubmitController, result, input)
  form.entries.remark = '换了密封圈'
  notifyLogout()
  expect([history.page.isOpen, form.page.isOpen, tasks.profile, tasks.items]).toEqual([
    false,
    false,
    null,
    null,
  ])
})
