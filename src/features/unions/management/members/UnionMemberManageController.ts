import { BaseController } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { reportError } from '@/framework/reportError'
import { MembershipStatus, type UnionInfo } from '../../unionRecords'
import { fetchUnionDetail } from '../../unionRequests'
import { fetchUnionMembersPage } from './memberRequests'

export class UnionMemberManageController extends BaseController {
  union: UnionInfo | null = null
  applicationCount = 0
  tab = 0

  get unionId() {
    return this.page.text('unionId')
  }

  override onInit() {
    if (this.page.text('type') === 'audit') this.tab = 1
  }

  protected override async load() {
    if (!this.union) this.countApplications().catch(reportError)
    this.union = await fetchUnionDetail(this.unionId)
  }

  async countApplications() {
    const query = { unionId: this.unionId, status: MembershipStatus.applied }
    const all = { currentPage: 1, numPerPage: 999, query }
    const { list } = await this.askNewest('applications', () => fetchUnionMembersPage(all, true))
    this.applicationCount = list.length
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
