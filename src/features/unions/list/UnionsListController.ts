import { getStoredUserId } from '@/data/storedKeys'
import { ensureOrganiserCertified } from '@/features/activities/ensureOrganiser'
import type { PageQuery } from '@/data/paging'
import type { Marker } from '@/framework/controllers/dataChanged'
import type { Ask } from '@/framework/controllers/BaseController'
import { PagedListController } from '@/framework/controllers/PagedListController'
import type { LabelValueOption } from '@/framework/filters/LabelValueOption'
import { reportError } from '@/framework/reportError'
import { wait } from '@/framework/timing/wait'
import { openLogin } from '@/session/openLogin'
import { userSession } from '@/session/session'
import { currentCommunity } from '@/shared/community/currentCommunity'
import { findCommunity } from '@/shared/community/findCommunity'
import { openUnionEditor } from '../routes'
import type { UnionInfo } from '../unionRecords'
import { fetchCreatedUnions, fetchJoinedUnions, fetchUnionsPage } from '../unionRequests'
import { everyLevel, fetchUnionLevels } from './unionLevels'

export class UnionsListController extends PagedListController<UnionInfo> {
  protected readonly key = 'id'
  override filter: LabelValueOption[] = [everyLevel]
  levels: LabelValueOption[] = [everyLevel]
  joined: UnionInfo[] | null = null
  created: UnionInfo[] | null = null
  private loadingOwnUnions: Promise<unknown> = Promise.resolve()

  protected override query() {
    return { communityId: currentCommunity.id, level: this.filter[0]?.value ?? '' }
  }

  /** Waits for the user's unions, which would push the rows down if they loaded later. */
  protected async fetchPage(query: PageQuery) {
    const [page] = await Promise.all([fetchUnionsPage(query), this.loadingOwnUnions])
    return page
  }

  protected override async beforeLoad(ask: Ask) {
    if (this.pagingState.page > 1) return true
    await ask(() => findCommunity().catch(reportError))
    if (this.levels.length === 1) this.loadLevels().catch(reportError)
    if (userSession.isLoggedIn) {
      const own = [this.loadJoined(), this.loadCreated()].map((load) => load.catch(reportError))
      this.loadingOwnUnions = Promise.race([Promise.all(own), wait(2000)])
    } else {
      this.joined = []
      this.created = []
    }
    return true
  }

  private async loadLevels() {
    this.levels = [everyLevel, ...(await this.askNewest('levels', fetchUnionLevels))]
  }

  private async loadJoined() {
    try {
      this.joined = await this.askNewest('joined', () => fetchJoinedUnions(currentCommunity.id))
    } finally {
      this.joined ??= []
    }
  }

  private async loadCreated() {
    try {
      this.created = await this.askNewest('created', () =>
        fetchCreatedUnions(currentCommunity.id, getStoredUserId()),
      )
    } finally {
      this.created ??= []
    }
  }

  async openCreate() {
    if (!userSession.isLoggedIn) return openLogin()
    const isCertified = await ensureOrganiserCertified('您还没有完成主理人认证，认证后才能创建工会')
    if (isCertified && this.page.isOpen) void openUnionEditor()
  }

  protected override watches(): Marker[] {
    return ['activitiesAndUnions']
  }

  override onUserLogout() {
    super.onUserLogout()
    this.joined = null
    this.created = null
  }
}
