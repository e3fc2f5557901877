import type { Marker } from '@/framework/controllers/dataChanged'
import { PagedListController } from '@/framework/controllers/PagedListController'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { showErrorToast, showSuccessToast } from '@/framework/overlays/toasts'
import { showLoading } from '@/framework/overlays/loading'
import { MembershipStatus, type UnionUser } from '../../unionRecords'
import { memberOptions } from './memberOptions'
import { auditUnionApplication, Decision, fetchUnionMembersPage } from './memberRequests'
import type { UnionMemberManageController } from './UnionMemberManageController'

abstract class UnionPeopleController extends PagedListController<UnionUser> {
  protected readonly key = 'id'
  protected abstract readonly status: number
  manage!: UnionMemberManageController

  protected override query() {
    return { unionId: this.manage.unionId, status: this.status }
  }

  protected override fetchPage(query: Parameters<typeof fetchUnionMembersPage>[0]) {
    return fetchUnionMembersPage(query)
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}

export class UnionMemberListController extends UnionPeopleController {
  protected readonly status = MembershipStatus.member

  optionsFor(member: UnionUser) {
    return memberOptions(this.manage.union?.unionsUser?.unionsAuth, member)
  }

  async change(member: UnionUser) {
    const option = await showOptionSheet(this.optionsFor(member))
    if (!option) return
    const endLoading = showLoading()
    await option.act(this.manage.unionId, member).finally(endLoading)
    showSuccessToast(option.success)
  }
}

export class UnionApplicationListController extends UnionPeopleController {
  protected readonly status = MembershipStatus.applied

  /** The list's response doesn't contain the total number. */
  protected override afterLoad() {
    return this.manage.countApplications()
  }

  async audit(application: UnionUser, decision: Decision) {
    await auditUnionApplication(this.manage.unionId, application, decision)
    if (decision === Decision.approve) showSuccessToast('已通过')
    else showErrorToast('已拒绝')
    // Removes the row at once, so that it can't be decided again while the list reloads.
    this.changeItems((this.items ?? []).filter(({ id }) => id !== application.id))
  }
}
