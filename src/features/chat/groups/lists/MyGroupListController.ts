import { BaseController, type Ask } from '@/framework/controllers/BaseController'
import type { Marker } from '@/framework/controllers/dataChanged'
import { markGroupChatsChanged } from '@/framework/controllers/dataChanged'
import { fetchMyCreatedGroups, fetchMyJoinedGroups, setGroupPublic, type GroupChat } from '../groupChats'

export class MyGroupListController extends BaseController {
  joinedGroups: GroupChat[] = []
  createdGroups: GroupChat[] = []

  get sections() {
    const withState = (state: number) => this.createdGroups.filter(({ isPublic }) => isPublic === state)
    return [
      { title: '已公开', groups: withState(1) },
      { title: '已隐藏', groups: withState(0) },
    ].filter(({ groups }) => groups.length)
  }

  protected override watches(): Marker[] {
    return ['groupChats']
  }

  protected override async load(ask: Ask) {
    const joined = await fetchMyJoinedGroups()
    const created = await ask(fetchMyCreatedGroups)
    this.joinedGroups = joined.list
    this.createdGroups = created.list
  }

  async toggleGroupPublic({ groupId, isPublic }: GroupChat) {
    await setGroupPublic(groupId, isPublic !== 1)
    markGroupChatsChanged()
  }
}
