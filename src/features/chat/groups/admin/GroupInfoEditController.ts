import { QVLoadingStatus } from '@/framework/enums'
import { GroupInfoController } from '../GroupInfoController'

export class GroupInfoEditController extends GroupInfoController {
  name = ''
  introduction = ''

  /** Only once: what has been typed since then stays. */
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
