import { QVLoadingStatus } from '@/framework/enums'
import { GroupInfoController } from '../GroupInfoController'

/** The announcement of a group, to be read, or written by whoever manages the group. */
export class GroupAnnouncementController extends GroupInfoController {
  announcement = ''

  get isEdit() {
    return this.page.text('isEdit') !== 'false'
  }

  /** Only once: what has been typed since then stays. */
  protected override async load() {
    if (this.loadingStatus === QVLoadingStatus.completed) return
    await super.load()
    this.announcement = this.groupInfo!.notification
  }

  saveAnnouncement() {
    return this.save({ notification: this.announcement })
  }
}
