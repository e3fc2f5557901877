/*
 * Loads one plan by the id and kind in the page's parameters and turns it into labelled rows for
 * display. `load` picks the request by the kind and fills `plan`, from which `rows` is derived;
 * until then there are no rows.
 */
import { StaffPageController } from '../StaffPageController'
import { MaintenanceType, parseMaintenanceType } from '../taskKinds'
import { fetchInspectionPlan, fetchUpkeepPlan, type MaintenancePlan } from './maintenancePlan'

export class PlanDetailController extends StaffPageController {
  plan: MaintenancePlan | null = null

  get type() {
    return parseMaintenanceType(this.page.text('type'))
  }

  protected override async load() {
    const id = this.page.text('id')
    // For a kind other than these two, no request is sent and `plan` keeps its value.
    if (this.type === MaintenanceType.patrol) this.plan = await fetchInspectionPlan(id)
    if (this.type === MaintenanceType.upkeep) this.plan = await fetchUpkeepPlan(id)
  }

  get rows(): Record<string, string | null> {
    const { plan } = this
    if (!plan) return {}
    const isPatrol = this.type === MaintenanceType.patrol
    // Two spaces separate the parts, and a missing part leaves them in place: a patrol without
    // `endTime` but with `takeTime` 18:00 gives `  18:00`.
    const end = [plan.endTime ?? '', (isPatrol ? plan.takeTime : plan.totalCost) ?? ''].join('  ')
    const number = { 计划编号: plan.id, 计划名称: plan.name }
    const times = { 开始时间: plan.startTime, 截止时间: end }
    if (!isPatrol)
      return {
        ...number,
        保养周期: plan.cycle,
        保养方案: plan.maintainTypeDesc,
        ...times,
        巡检班组: plan.userGroupName,
      }
    // A point without a name keeps its place in the route as an empty text, as in `水泵，，电梯`.
    const points = plan.inspectionPointList?.map(({ pointName }) => pointName ?? '')
    return {
      ...number,
      巡检周期: plan.cycle,
      ...times,
      巡检点: points?.join('，') ?? null,
      巡检顺序: plan.sequence === 0 ? '依次巡检' : '可以随机',
      巡检班组: plan.userGroupName,
    }
  }
}
