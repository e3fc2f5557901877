/*
 * Shows a union with its newest memories and activities, and lets the user join or leave it. The
 * user's relation isn't stored separately but derived from the membership inside the loaded union,
 * so it changes only when the union is loaded again. Joining and leaving both go through change,
 * which sends the request, marks the data as changed and reloads this page.
 */
import { BaseController } from '@/framework/controllers/BaseController'
import { markActivitiesAndUnionsChanged, type Marker } from '@/framework/controllers/dataChanged'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { reportError } from '@/framework/reportError'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { fetchUnionActivities, type UnionActivity } from '../activities/unionActivities'
import { fetchUnionMemories, type UnionMemory } from '../memories/unionMemories'
import { MembershipStatus, UnionInfo, UnionsAuth } from '../unionRecords'
import { exitUnion, fetchUnionDetail, joinUnion } from '../unionRequests'

const first20 = { currentPage: 1, numPerPage: 20 }

export class UnionsDetailController extends BaseController {
  union = UnionInfo.make()
  memories: UnionMemory[] = []
  activities: UnionActivity[] = []

  get id() {
    return this.page.text('id')
  }

  get membership() {
    return this.union.unionsUser
  }
  get isMember() {
    return this.membership?.status === MembershipStatus.member
  }
  get hasApplied() {
    return this.membership?.status === MembershipStatus.applied
  }
  get isOrganiser() {
    return this.membership?.unionsAuth === UnionsAuth.organiser
  }
  /**
   * Everyone with a membership whose role isn't that of a plain member, so the organiser is
   * included. The first check keeps out users without a membership, whose undefined role would
   * also differ from that of a member.
   */
  get isManager() {
    return !!this.membership && this.membership.unionsAuth !== UnionsAuth.member
  }

  protected override async load() {
    // The lists aren't awaited, and their errors are only reported, so a failure there can't fail
    // the page. The union's own request decides that.
    this.loadMemories().catch(reportError)
    this.loadActivities().catch(reportError)
    this.union = await fetchUnionDetail(this.id)
  }

  private async loadMemories() {
    const query = { ...first20, query: { unionId: this.id } }
    this.memories = (await this.askNewest('memories', () => fetchUnionMemories(query))).list
  }

  private async loadActivities() {
    // This request names the union unionsId, while the one for memories names it unionId.
    const query = { ...first20, query: { unionsId: this.id } }
    this.activities = (await this.askNewest('activities', () => fetchUnionActivities(query))).list
  }

  async join() {
    if (!userSession.isLoggedIn) return openLogin()
    // Any membership prevents another request, including an application that is still pending.
    if (!this.membership) await this.change(joinUnion)
  }

  async confirmExit() {
    if (await showConfirmDialog('确定退出工会吗？')) await this.change(exitUnion)
  }

  /** Reloads the pages even after a failure, because the request may have arrived. */
  private async change(send: (id: string) => Promise<unknown>) {
    // A failed request still rejects after the marking, so the reload below runs only after a
    // success.
    await send(this.id).finally(markActivitiesAndUnionsChanged)
    await this.loadAndMarkCompleted()
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }
}
