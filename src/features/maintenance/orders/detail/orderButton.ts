import { RepairState, UpkeepState, type RepairOrder, type UpkeepOrder } from '../workOrders'

/** The button below an order. Without an action it is disabled and shows the state. */
interface OrderButton {
  text: string
  action?: 'accept' | 'urge' | 'work'
}

const urge: OrderButton = { text: '催工单', action: 'urge' }

export const isToAccept = ({ state, createUserId, checkUserId }: RepairOrder, userId: string) =>
  (state === RepairState.forReporter && createUserId === userId) ||
  (state === RepairState.forManager && checkUserId === userId)

const repairButtons: Record<number, OrderButton> = {
  [RepairState.untaken]: { text: '待接单' },
  [RepairState.inRepair]: { text: '前往维修', action: 'work' },
  [RepairState.forReporter]: { text: '待报修人验收' },
  [RepairState.forManager]: { text: '待管理员验收' },
  [RepairState.accepted]: { text: '已验收' },
}

export function repairButton(
  order: RepairOrder,
  userId: string,
  isManager: boolean,
): OrderButton | undefined {
  if (isToAccept(order, userId)) return { text: '验收通过', action: 'accept' }
  if (isManager) return order.timeOut ? urge : undefined
  return repairButtons[order.state ?? RepairState.untaken]
}

const upkeepButtons: Record<number, OrderButton> = {
  [UpkeepState.waiting]: { text: '前往保养', action: 'work' },
  [UpkeepState.overdue]: { text: '前往保养', action: 'work' },
  [UpkeepState.done]: { text: '已完成' },
  [UpkeepState.disabled]: { text: '已停用' },
}

export function upkeepButton({ state }: UpkeepOrder, isManager: boolean): OrderButton | undefined {
  if (isManager) return state === UpkeepState.overdue ? urge : undefined
  return upkeepButtons[state ?? -1]
}
