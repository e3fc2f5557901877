import { QVLoadingStatus } from '@/framework/loadingStates'
import { GroupInfoController } from '../GroupInfoController'

export class GroupAnnouncementController extends GroupInfoController {
  announcement = ''

  get isEdit() {
    return this.page.text('isEdit') !== 'false'
  }

  /** Loads only once, to keep what the user has typed. */
  protected override async load() {
    if (this.loadingStatus === QVLoadingStatus.completed) return
    await super.load()
    this.announcement = this.groupInfo!.notification
  }

  saveAnnouncement() {
    return this.save({ notification: this.announcement })
  }
}
