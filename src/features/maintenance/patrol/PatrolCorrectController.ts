import type { MediaGridItem, RemoteMediaItem } from '@/media/grids/mediaItems'
import { StaffFormController } from '../forms/StaffFormController'
import { InspectionRectify, picturesOf, textsOf } from './patrolRecords'
import { fetchInspectionRectify, saveInspectionRectify } from './patrolRequests'

const waiting = 0

export class PatrolCorrectController extends StaffFormController {
  protected override readonly success = '已提交'
  readonly entries = { pictures: [] as MediaGridItem[], remark: '' }
  rectify = InspectionRectify.make()
  problemPictures: RemoteMediaItem[] = []

  get id() {
    return this.page.text('id')
  }

  override get isReadOnly() {
    return this.rectify.state !== waiting || !this.rectify.resultId
  }

  override get done() {
    const { state, remark, filePath: pictures, updateUserId: userId, updateUserName: userName } = this.rectify
    return state === waiting ? undefined : { remark, pictures, userId, userName }
  }

  get problems() {
    return textsOf(this.rectify.resultContent)
  }

  protected override async fill() {
    this.rectify = await fetchInspectionRectify(this.id)
    this.problemPictures = picturesOf(this.rectify.resultFilePath)
    if (this.isReadOnly || !this.isFilled) this.entries.pictures = picturesOf(this.rectify.filePath)
    if (this.isReadOnly) this.entries.remark = this.rectify.remark ?? ''
  }

  protected override submission(pictures: string) {
    const { remark } = this.entries
    return {
      send: () =>
        saveInspectionRectify({
          resultId: this.rectify.resultId!,
          remark,
          ...(pictures && { filePath: pictures }),
        }),
      report: { remark, pictures },
    }
  }
}
