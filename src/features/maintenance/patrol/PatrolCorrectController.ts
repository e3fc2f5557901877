import type { MediaGridItem, RemoteMediaItem } from '@/media/grids/mediaItems'
import { StaffFormController } from '../forms/StaffFormController'
import { InspectionRectify, picturesOf, textsOf } from './patrolRecords'
import { fetchInspectionRectify, saveInspectionRectify } from './patrolRequests'

const waiting = 0

/** What a patrol has found broken, and how it was put right. */
export class PatrolCorrectController extends StaffFormController {
  protected override readonly success = '已提交'
  readonly entries = { pictures: [] as MediaGridItem[], remark: '' }
  rectify = InspectionRectify.make()
  problemPictures: RemoteMediaItem[] = []

  get id() {
    return this.page.text('id')
  }

  get isReadOnly() {
    return this.rectify.state !== waiting || !this.rectify.resultId
  }

  get problems() {
    return textsOf(this.rectify.resultContent)
  }

  protected override async fill() {
    this.rectify = await fetchInspectionRectify(this.id)
    this.problemPictures = picturesOf(this.rectify.resultFilePath)
    this.entries.pictures = picturesOf(this.rectify.filePath)
    if (this.isReadOnly) this.entries.remark = this.rectify.remark ?? ''
  }

  protected override post(pictures: string) {
    return saveInspectionRectify({
      resultId: this.rectify.resultId!,
      remark: this.entries.remark,
      ...(pictures && { filePath: pictures }),
    })
  }

  protected override async hasArrived() {
    const { state } = await fetchInspectionRectify(this.id)
    return state !== waiting
  }
}
