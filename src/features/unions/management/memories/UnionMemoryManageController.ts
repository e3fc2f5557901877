/*
 * Shows the pictures and videos of one union in pages of groups, and lets the user add or delete
 * some. `add` hands picked files to `upload`, then `finishUpload` runs it and reloads the list
 * from its start once it has succeeded. Files still held by `upload` count as unsaved work: they
 * make leaving the page ask first, and closing the page drops them. `onInit` has to run before
 * anything touches `upload`, because it creates it.
 */
import { PagedListController } from '@/framework/controllers/PagedListController'
import { unsavedQuestion } from '@/framework/forms/FormController'
import { showConfirmDialog } from '@/framework/overlays/showConfirmDialog'
import { showOptionSheet } from '@/framework/overlays/showOptionSheet'
import { pickFromAlbum } from '@/media/picking/pickMedia'
import { takeWithCamera } from '@/media/picking/takeWithCamera'
import { showSuccessToast } from '@/framework/overlays/toasts'
import { fetchUnionMemoryGroups, type UnionMemoryGroup } from '../../memories/unionMemories'
import { MemoryUpload } from './MemoryUpload'
import { removeUnionMemories } from './memoryRequests'

const maxFiles = 9
const longestVideo = 60
const purpose = '上传工会记忆'

export class UnionMemoryManageController extends PagedListController<UnionMemoryGroup> {
  protected readonly key = 'id'
  protected readonly fetchPage = fetchUnionMemoryGroups
  upload!: MemoryUpload

  get unionId() {
    return this.page.text('unionId')
  }

  protected override query() {
    return { unionId: this.unionId }
  }

  override onInit() {
    this.upload = new MemoryUpload(this.unionId)
    this.page.willPop = () => this.confirmUnsavedExit()
  }

  override async confirmUnsavedExit() {
    // True at once if no files are left in the upload; otherwise the answer to the dialog decides.
    return !this.upload.files.length || showConfirmDialog(unsavedQuestion.title, unsavedQuestion)
  }

  async add() {
    const shooting = { label: '拍摄' }
    const source = await showOptionSheet([shooting, { label: '相册' }])
    if (!source) return
    // Compares the chosen object itself, so the labels can change without breaking the choice.
    const files = await (source === shooting
      ? takeWithCamera({ longestVideo, purpose })
      : pickFromAlbum(maxFiles, 'common', purpose))
    if (!files.length) return
    this.upload.add(files)
    await this.finishUpload()
  }

  async finishUpload() {
    // The page may have been closed while the upload ran, and then neither the toast nor the
    // reload is wanted.
    if (!(await this.upload.run()) || !this.page.isOpen) return
    showSuccessToast('上传成功')
    await this.refreshSilentlyFromStart()
  }

  /** Looks the group up after the request, because the list may have been reloaded. */
  async deleteSelected({ id: groupId }: UnionMemoryGroup, ids: string[]) {
    await removeUnionMemories(this.unionId, ids)
    const group = this.items?.find(({ id }) => id === groupId)
    if (!group) return
    group.unionsMemoryVOList = group.unionsMemoryVOList.filter(({ id }) => !ids.includes(id ?? ''))
    // Also drops a group that has lost its last memory: deleting both memories of a group of two
    // leaves a length of 0, which the filter takes as false.
    this.changeItems(this.items!.filter((other) => other !== group || group.unionsMemoryVOList.length))
  }

  override onClose() {
    this.upload.remove(this.upload.files)
  }
}
