import { QVLoadingStatus } from '@/framework/loadingStates'
import { GroupInfoController } from '../GroupInfoController'

export class GroupInfoEditController extends GroupInfoController {
  name = ''
  introduction = ''

  /** Loads only once, to keep what the user has typed. */
  protected override async load() {
    if (this.loadingStatus === QVLoadingStatus.completed) return
    await super.load()
    this.name = this.groupInfo!.groupName
    this.introduction = this.groupInfo!.introduction
  }

  saveGroupInfo() {
    return this.save({ groupName: this.name, introduction: this.introduction })
  }
}
